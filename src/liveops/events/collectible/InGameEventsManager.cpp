/*
 * Keeps the running collectible events in Events, from the saved file and the server's records to
 * their windows, counts and gifts. On waking it loads the file, settles what was owed and drops
 * what is over; at the start it asks for the content of the rest and takes up new records when a
 * fetch succeeds. Happenings go through CheckAndAddEventCollectibles into the counts, and reached
 * milestones go through Owe into Goods, from which they are given. Goods and the events' file are
 * two stores, so the order of owing, marking, saving and settling matters wherever gifts are
 * touched.
 */
#include "liveops/events/collectible/InGameEventsManager.h"

#include "app/goods/Goods.h"
#include "app/popups/WindowManager.h"
#include "engine/ReadNumber.h"
#include "engine/Storage.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/FireEventAndRemoteManager.h"
#include "level/core/GameStateManager.h"
#include "liveops/events/collectible/InGameEventsPopup.h"
#include "map/PlayerIconMove.h"
#include "platform/delivery/ContentDelivery.h"

DESCRIBE(EventContent, Popup_Event, Event_Map_Button, Collected, Title, Description)
DESCRIBE(InGameEventsManager, Popups, MapIconsTransform, InGamePlusOnePrefab, ConceptLevelChanges, CurrentConceptLevel,
         OpenEventPanel, SaveEventStates)

using Remote = FireEventAndRemoteManager;
static constexpr auto file = "Events.txt";
static const std::string debts = "Collectible event ";  // how all that events owe begins

void InGameEventsManager::OnAwake() { LoadEventStates(); }
void InGameEventsManager::OnStart() {
  for (auto& [key, event] : Events) TakeUp(key);
  auto remote = Remote::Instance;
  if (!remote) return;
  // The fetch may have ended before anyone listened here, so its result is taken at once; the
  // listener below serves later ones.
  if (remote->IsFetchSuccessful()) LoadEventsFromFirebase();
  remote->FetchCompleted.Add(this, [this](FetchStatus status) {
    if (status == FetchStatus::Success) LoadEventsFromFirebase();
  });
}

// --- the file
bool InGameEventsManager::SaveEventStates() try {
  EventSaveList list;
  for (auto& [key, event] : Events) list.EventSaveDataList.push_back(event);
  Files::Write(file, ToJson(list));
  // Only after the write: a save that fails leaves this set, and OnLateUpdate tries again.
  hasCounted = false;
  return true;
} catch (const std::exception& error) {
  Log::Error("Collectible events can't be saved: {0}", error.what());
  return false;
}

void InGameEventsManager::LoadEventStates() {
  EventSaveList saved;
  try {
    if (Files::Exists(file)) saved = FromJson<EventSaveList>(Files::Read(file));
  } catch (const std::exception& error) {
    Log::Warning("Collectible events begin anew: {0}", error.what());
  }
  Events.Clear();
  for (auto& event : saved.EventSaveDataList) Events[event.EventName] = EventData(event);
  // Debts are marked before finished events are dropped. Otherwise Drop would owe again the
  // milestones that were owed just before the game was closed.
  SettleOwed();
  DropFinished();
  SaveEventStates();
}

// While a level is played, what it adds may be much: that is written when it is over.
void InGameEventsManager::OnLateUpdate() {
  auto level = GameStateManager::Instance;
  if (hasCounted && (!level || level->IsOver())) SaveEventStates();
}

// --- the server
void InGameEventsManager::LoadEventsFromFirebase() try {
  if (!Remote::RemoteValueControl("EventCount")) return;
  static constexpr int most = 100;  // a server that errs is not to hold up the game
  int count = ReadNumber<int>(Remote::RemoteConfigGetValue("EventCount")).value_or(0);
  // With a count of 250 only Event1 to Event100 are read; with one that is no number, none.
  for (int i = 1; i <= std::min(count, most); ++i) {
    auto key = "Event" + std::to_string(i);
    if (!Remote::RemoteValueControl(key)) continue;
    auto* known = Events.Find(key);
    if (known && known->GetLeftoverTime() > TimeSpan()) continue;
    auto record = Remote::RemoteConfigGetValue<EventRemoteData>(key);
    if (!record) continue;
    // One that is known can only seem to be over: it isn't to begin anew.
    if (known && known->StartDateString == record->StartDateString) continue;
    Begin(key, *record);
  }
} catch (const std::exception& error) {
  Log::Warning("Collectible events: {0}", error.what());
}

void InGameEventsManager::Begin(const std::string& key, const EventRemoteData& record) {
  EventData event(key, record);
  if (event.GetLeftoverTime() <= TimeSpan()) return;
  // The former event under this key is paid and its objects are destroyed before its place is
  // taken; overwriting it would skip both.
  if (Events.Has(key)) Drop(key);
  Events[key] = event;
  SaveEventStates();
  TakeUp(key);
}

void InGameEventsManager::CheckEvents() {
  DropFinished();
  if (auto remote = Remote::Instance; remote && remote->IsFetchSuccessful()) LoadEventsFromFirebase();
}
void InGameEventsManager::DropFinished() {
  for (auto& [key, event] : Events)
    if (event.GetIsEventFinished()) Drop(key);
}

// What was collected before its end is paid all the same.
void InGameEventsManager::Drop(const std::string& key) {
  auto& event = Events[key];
  // Owed while the event is still in Events, because SettleOwed marks and saves only what it finds
  // there.
  Owe(event);
  if (event.EventGameObject) event.EventGameObject->Destroy();
  if (event.EventMapButton) event.EventMapButton->Destroy();
  ContentDelivery::Instance->Clear({event.EventAssetBundleName});
  Events.Remove(key);
}

// --- content
void InGameEventsManager::TakeUp(const std::string& key) {
  DownloadContent(key, Events[key].EventAssetBundleName).Forget();
}

// Key and address are copies, since the task goes on after TakeUp has returned. A size of 0 means
// that nothing is left to load; if asking for it throws, a download is tried all the same. A
// failure costs the event its window and button, not its counting.
Task<> InGameEventsManager::DownloadContent(std::string key, std::string address) try {
  auto& delivery = *ContentDelivery::Instance;
  bool isThere = false;
  try {
    isThere = delivery.DownloadSize(address) == 0;
  } catch (const std::exception&) {  // no catalogue has it yet
  }
  std::vector<std::string> addresses(1, address);
  if (!isThere) co_await delivery.Download(addresses)->Done;
  SetEventGameObjects(key, address);
} catch (const std::exception& error) {
  Log::Warning("{0} has no window: {1}", key, error.what());
}

void InGameEventsManager::SetEventGameObjects(const std::string& key, const std::string& address) {
  auto content = FromJson<EventContent>(ContentDelivery::Instance->Load(address));
  auto* event = Events.Find(key);
  // During the download the event may have been dropped or have got its window, and there may be
  // no place for windows and buttons now.
  if (!event || event->EventGameObject || !Popups || !MapIconsTransform) return;
  event->EventGameObject = content.Popup_Event.Create({}, Popups);
  event->EventMapButton = content.Event_Map_Button.Create({}, MapIconsTransform);
  event->EventMapButton->SetIndex(1);  // below the crown
  for (auto& part : {event->EventGameObject, event->EventMapButton})
    if (auto view = part->Get<InGameEventsView>()) view->Show(key, content);
}

// --- counting
void InGameEventsManager::CheckAndAddEventCollectibles(const CollectiblesData& happening, Sprite picture,
                                                       Vector2 position) {
  // One happening can count in several events, and a ball then gets a marker for each of them.
  // Writing the file is left to OnLateUpdate.
  for (auto& [key, event] : Events) {
    if (!event.IsLive() || !event.CheckForCollectiblesAndAdd(happening)) continue;
    hasCounted = true;
    if (happening.BallType != BallType::Event) ShowPlusOne(InGamePlusOnePrefab, picture, position);
  }
}

// --- paying. Goods and marks are stored apart: the goods are owed first, under a name that says which milestones they
// are for. Until these are marked, the same can't be owed again, and whoever closes the game in between finds them
// marked at the next start.
std::string InGameEventsManager::Owe(const EventData& event) {
  if (!event.CheckForCompletedCollectibles()) return "";
  auto name = debts + event.NameOfReached();
  UpdateConceptLevel();
  Goods::OweUntilSettled(name, event.GetCompletedCollectibles(CurrentConceptLevel));
  Storage::Save();
  SettleOwed();
  return name;
}

void InGameEventsManager::SettleOwed() {
  auto owed = Goods::Unsettled(debts);
  if (owed.empty()) return;
  for (auto& name : owed)
    for (auto& [key, event] : Events) event.MarkPaid(name.substr(debts.size()));
  // If the marks can't be written, the debts stay unsettled and the next call marks them again.
  // Settling first could lose the marks and let the same milestones be owed twice.
  if (!SaveEventStates()) return;
  for (auto& name : owed) Goods::Settle(name);
}

// The last threshold that the level has reached wins, so the list must rise: with 1, 50 and 200,
// level 60 gives 1. Below the first one the value stays as it was.
void InGameEventsManager::UpdateConceptLevel() {
  for (std::size_t i = 0; i < ConceptLevelChanges.size(); ++i)
    if (StaticPlayerPref::CurrentLevel() >= ConceptLevelChanges[i]) CurrentConceptLevel = int(i);
}

Routine InGameEventsManager::CheckForCompletedCollectibles() {
  for (auto& [key, event] : Events) {
    auto name = Owe(event);
    if (name.empty() || Goods::Owed(name).empty()) continue;
    auto window = event.EventGameObject;
    if (auto popup = window ? window->Get<InGameEventsPopup>() : Ref<InGameEventsPopup>()) {
      // Set before the window opens, since its OnEnabled asks Goods for this name.
      popup->Claimed = name;
      co_await WindowManager::Instance->OpenWindow(window, WindowOpenOrders::TopPriority);
    }
    auto figure = PlayerIconMove::Instance;
    Giving how(&InOutRules::eventClaimInOutRule, window || !figure ? window : figure->GetPlayerIconVisualObject());
    co_await Goods::Give(name, std::move(how));
  }
}

void InGameEventsManager::OpenEventPanel(const std::string& key) {
  auto* event = Events.Find(key);
  if (event) WindowManager::Instance->OpenWindow(event->EventGameObject, WindowOpenOrders::TopPriority);
}
