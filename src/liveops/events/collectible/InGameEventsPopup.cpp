/*
 * Shows one event in two places, a window and a button beside the road, and puts a marker where a
 * ball counted. Both views keep just the event's key and its content, which Show hands them, and
 * look the event up in InGameEventsManager when they need its counts. The window fills itself anew
 * when it is enabled; a press on the button goes back to the manager, which opens the window.
 */
#include "liveops/events/collectible/InGameEventsPopup.h"

#include "app/buttons/ButtonListenerManager.h"
#include "app/flyins/InOutManager.h"
#include "app/goods/Goods.h"
#include "engine/Interface.h"
#include "level/view/UIAndWorldCameraPosExchanger.h"
#include "liveops/events/collectible/InGameEventsManager.h"
#include "liveops/events/daily/InGameEventTriggerManager.h"

DESCRIBE(InGameEventsView, Key)
DESCRIBE(InGameEventsPopup, header, description, progressText, buttonText, progressBar, pictures, stage, gifts,
         giftTransforms, milestones, milestone)
DESCRIBE(InGameEventsMapButton, icon)

// --- both
void InGameEventsView::Show(const std::string& newKey, const EventContent& newContent) {
  key = newKey;
  content = newContent;
}
const EventData* InGameEventsView::Event() const {
  // Looked up at each use, for the manager may drop or replace the event while the view still
  // exists.
  auto manager = InGameEventsManager::Instance;
  return manager ? manager->Events.Find(key) : nullptr;
}
TimeSpan InGameEventsView::RemainingTime() const { return Event() ? Event()->GetLeftoverTime() : TimeSpan(); }

// --- the window
void InGameEventsPopup::OnEnabled() {
  InGameEventsView::OnEnabled();
  auto* event = Event();
  if (!event) return;
  header->Key = content.Title;
  for (auto& picture : pictures) picture->Sprite = content.Collected;
  progressText->Text = Format("{0}/{1}", event->Count(), event->Most());
  progressBar->FillAmount = float(event->Count()) / float(std::max(1, event->Most()));
  description->Key = event->IsEventDone() ? TextKey("eventCollected") : content.Description;
  description->Text = std::to_string(event->Most());
  ShowMilestones(*event);

  // As long as Goods owe what Claimed names, the window offers gifts to claim; once they are
  // given, the same window shows the stage again.
  auto owed = Goods::Owed(Claimed);
  stage->SetActive(owed.empty());
  gifts->SetActive(!owed.empty());
  ShowEach(owed, giftTransforms);
  buttonText->Key = owed.empty() ? "CONTINUE" : "CLAIM";
}

void InGameEventsPopup::ShowMilestones(const EventData& event) {
  for (auto& old : milestones->Children()) old->DestroyNow();
  auto& lists = event.EventCollectibleMilestonesList.MilestonesPerCollectibleList;
  if (lists.empty()) return;
  float width = milestones->Get<Frame>()->Area().Size().x;
  for (std::size_t i = 0; i < lists[0].MilestoneList.size(); ++i) {
    int count = lists[0].MilestoneList[i];
    auto chest = milestone.Create({}, milestones);
    // Measured from the middle of the bar: with a width of 400 and a most of 20, the chest for 5
    // stands at -100 and the one for 20 at 200.
    chest->Get<Frame>()->Offset.x = width * (float(count) / float(std::max(1, event.Most())) - 0.5f);
    chest->Child("Count")->Get<Label>()->Text = std::to_string(count);
    bool isPaid = lists[0].MilesoneStatusList[i].isSet;
    chest->Child("Closed")->SetActive(!isPaid);
    chest->Child("Open")->SetActive(isPaid);
  }
}

// --- the button
void InGameEventsMapButton::Show(const std::string& newKey, const EventContent& newContent) {
  InGameEventsView::Show(newKey, newContent);
  icon->Sprite = newContent.Collected;
}
static bool CanCollect(const CollectiblesData& what) {
  // Three stars can still come from levels that were won. For anything else blank is enough, as it
  // asks just whether there is a new level.
  bool isOfStars = what.MiscEventType == MiscEventType::ThreeStar;
  return InGameEventTriggerManager::CanHappen(isOfStars ? NewEventType::threeStars : NewEventType::blank);
}
bool InGameEventsMapButton::IsBesideRoad() const {
  return Event() && Event()->IsLive() && Event()->GetLeftoverTime() > TimeSpan() &&
         std::ranges::any_of(Event()->EventCollectibleTypesList.CollectiblesDataList, &CanCollect);
}

// One listener serves the buttons of all events: the pressed object tells its own key.
static auto open = Pressed(Buttons::Button_Open_Event_Panel).Always([](Ref<Object> button) {
  InGameEventsManager::Instance->OpenEventPanel(button->Get<InGameEventsMapButton>()->Key());
});

// --- in a level
void ShowPlusOne(const Template& prefab, Sprite picture, Vector2 inWorld) {
  if (!prefab || !InOutManager::Instance) return;
  Vector2 place = UIAndWorldCameraPosExchanger::ConvertWorldToUIWorldCameraPos(inWorld);
  auto marker = prefab.Create(place, InOutManager::Instance->ItemParent);
  marker->Child("Icon")->Get<Picture>()->Sprite = picture;
  marker->Destroy(1);
}
