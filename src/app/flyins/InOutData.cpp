/*
 * Runs the simpler flights, with Move choosing between separate objects and one stream of
 * particles. Each routine holds the shared data, so the caller may let go of it once the flight
 * has begun. While they run, OneMore keeps the manager's two counts up, and IsInProgress reads
 * them. A stream of coins also works with CoinCollisionListener, which is told of each particle
 * and releases the count-up queued here.
 */
#include "app/flyins/InOutData.h"

#include "app/audio/AudioManager.h"
#include "app/flyins/CoinCollisionListener.h"
#include "app/flyins/RewardSlots.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/PlayerPrefsActions.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "foundation/rewards/GiftTypeExtensions.h"

void InOutManager::InOutData::SetGiftType(GiftType kind) {
  Template = Instance->Item(kind);
  // Read from storage now, so call this before the reward is stored. With 100 stored and 20 to
  // come the counter ends at 120; if the 20 were in already, it would run to 140.
  InitialAmount = PlayerPrefsManager::GetPrefValue<int>(GetPlayerPrefsEnum(kind));
}

// --- the part of the manager that lets them fly
Vector2 InOutManager::CurrentLevelButtonPosition() const {
  // The button's place on its own map: with 10 levels to a map, level 23 is at place 3.
  int place = StaticPlayerPref::LastOpenedLevel() % EditorClassInitializer::LevelsPerMap;
  auto button = RewardSlots::LevelButton.Ask(place);
  return (button ? PlaceOf(button) : Vector2()) + currentLvlBtnOffset;
}

// --- objects
void InOutManager::MoveObjects(std::shared_ptr<InOutData> data) { Run(SendObjects(std::move(data))); }

Routine InOutManager::SendObjects(std::shared_ptr<InOutData> data) {
  if (data->Delay > 0) co_await Seconds(data->Delay);
  // No more than the maximum fly, but the interval still comes from the full amount: 12 with a
  // maximum of 5 gives 5 objects, each a twelfth of the duration after the last.
  int count = ClampAmount(data->Amount, maxAmountObjects);
  Vector2 target = CurrentLevelButtonPosition();
  for (int i = 0; i < count; ++i) {
    Run(FlyObject(data->Template.Create(data->StartPosition, ItemParent), target, data));
    co_await Seconds(data->Interval());
  }
  co_await Seconds(0.5f);
  if (count == 0 && data->Callback) data->Callback();
}

// Something that is on its way counts for as long as this lives.
class OneMore {
 public:
  explicit OneMore(int& count) : count(count) { ++count; }
  ~OneMore() { --count; }
  OneMore(const OneMore&) = delete;

 private:
  int& count;
};

void InOutManager::PlaceObject(Object& object, Vector2 from, Vector2 to, float part) {
  Vector2 way = to - from;
  // One metre long and square to the way, so that the curve's values are metres. Where start and
  // end are the same there is no direction, and the division is skipped.
  Vector2 beside = way.Length() > 0 ? way.Turned(90) * (1 / way.Length()) : Vector2();
  object.SetPosition(from + way * movement.At(part) + beside * curve.At(part));
  float size = scale.At(part) * scaleMultiplier;
  object.SetLocalScale({size, size});
}

Routine InOutManager::FlyObject(Ref<Object> object, Vector2 to, std::shared_ptr<InOutData> data) {
  OneMore counted(_objectInOutCount);
  Vector2 from = object->Position();
  // Sized before it is made active, so that it isn't seen at the template's own size. It then
  // waits at its start while a window is open.
  float size = scale.At(0) * scaleMultiplier;
  object->SetLocalScale({size, size});
  object->SetActive(true);
  while (WindowManager::Instance && WindowManager::Instance->activeWindow) co_await NextFrame();

  for (float part = 0; part < 1; part += Time::Delta() / data->Duration) {
    PlaceObject(*object, from, to, part);
    co_await NextFrame();
  }
  // The loop ends with the last part below 1, so the object is put on its target here before the
  // callback runs.
  object->SetPosition(to);
  if (data->Callback) data->Callback();
  object->Destroy();
}

// --- a stream of coins
static bool HasParticles(Template what) {
  // A copy is made just to look inside, and destroyed at once.
  auto sample = what.Create();
  bool hasParticles(sample->GetInChildren<Particles>());
  sample->DestroyNow();
  return hasParticles;
}

void InOutManager::Move(std::shared_ptr<InOutData> data) {
  if (data->Amount <= 0) {
    if (data->Callback) data->Callback();
  } else if (HasParticles(data->Template)) {
    MoveParticles(std::move(data));
  } else {
    MoveObjects(std::move(data));
  }
}

void InOutManager::MoveParticles(std::shared_ptr<InOutData> data) { Run(SendParticles(std::move(data))); }

void InOutManager::AddCoinCollectionData(Particles& particles, const InOutData& data) {
  std::string name = particles.object->Name;
  std::transform(name.begin(), name.end(), name.begin(), [](unsigned char letter) { return std::tolower(letter); });
  if (name.find("coin") == std::string::npos) return;
  auto coins = particles.object->Add<CoinCollectionData>();
  // 100 coins with at most 20 particles make 5 for each; 7 coins fly as 7 particles of 1.
  coins->AmountPerParticle = float(data.Amount) / ClampAmount(data.Amount, maxAmountParticles);
  coins->Sender = data.Sender;
  RewardSlots::QueueCoinCountUp.Raise(data.InitialAmount, data.FinalAmount(), data.Duration);
  if (AudioManager::Instance->IsPlaying(GameAudioNames::HarvestAndCoinCollectSound))
    AudioManager::Instance->PlayOneInstance(GameAudioNames::CoinCollectSound);
  // The text has to leave the running up to the queued count. SendParticles turns its own updating
  // on again at the end.
  PlayerPrefsActions::Instance->SetCoinTextAutoUpdate(false);
}

Routine InOutManager::SendParticles(std::shared_ptr<InOutData> data) {
  OneMore counted(_particleInOutCount);
  int count = ClampAmount(data->Amount, maxAmountParticles);
  auto particles = data->Template.Create<Particles>(data->StartPosition, ItemParent);
  AddCoinCollectionData(*particles, *data);
  particles->Burst = 0;
  particles->Rate = count / data->Duration;
  particles->Duration = data->Duration;
  particles->Most = count;
  particles->Play();

  // Particles meet no colliders: the catcher hears of each when its life is over.
  float life = particles->Life.to;
  co_await Seconds(life);
  // Catches are spaced as the particles were sent out, one life later: 20 in 1 second are caught
  // every 0.05 seconds.
  for (int i = 0; i < count; ++i) {
    if (CoinCollisionListener::Instance) CoinCollisionListener::Instance->CatchParticle(*particles);
    co_await Seconds(data->Duration / count);
  }
  while (particles->IsPlaying()) co_await NextFrame();
  if (data->Callback) data->Callback();
  particles->object->Destroy();
  PlayerPrefsActions::Instance->SetCoinTextAutoUpdate(true);
}
