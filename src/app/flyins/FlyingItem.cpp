/*
 * Carries one item of a flight from its making to its landing, while the manager's routines decide
 * when each step comes. Appear has to be first, since it makes the object that the other steps
 * move. A drop may follow, then SetOff, then either FlyStraight until HasArrived or BeginPath and
 * FollowPath, and at last Land. The items of a flight share its InOutPrefs, where they count
 * themselves as in motion and pass on the layer order for the next one.
 */
#include "app/flyins/FlyingItem.h"

#include "app/audio/AudioManager.h"
#include "app/flyins/BentPath.h"
#include "app/flyins/InOutManager.h"
#include "app/flyins/InOutObject.h"

static float Between(float from, float to, float part) {  // gently at both ends
  part = std::clamp(part, 0.0f, 1.0f);
  return Mix(from, to, part * part * (3 - 2 * part));
}

static void PlayEffect(Template effect, Vector2 position, Ref<Object> parent) {
  if (!effect) return;
  auto particles = effect.Create<Particles>(position, parent);
  particles->Play();
  particles->object->Destroy(particles->Duration);
}

// The index is taken here because the manager raises CurrentAmount right after starting the item.
// Counting starts here too, so an item that still waits to appear already keeps its flight from
// finishing. Index and speed read from the member, as f has been moved from by then.
FlyingItem::FlyingItem(std::shared_ptr<InOutPrefs> f)
    : flight(std::move(f)), index(flight->CurrentAmount), speed(flight->StartSpeed) {
  ++flight->CurrentlyInMotionCheck;
}
FlyingItem::~FlyingItem() { --flight->CurrentlyInMotionCheck; }

// --- how it comes
void FlyingItem::Appear() {
  flight->ForEachParticleStartActions.Raise();
  flight->CheckAndSetPositions();
  object = Make();
  if (auto kind = object->Get<InOutObject>()) kind->RuleRef = InOutManager::Instance->inOutRule.Name;
  if (flight->MovementType == MovementType::Curve) object->SetLocalScale({flight->StartScale, flight->StartScale});
  spin = Random::Range(flight->RotateAmountMin, flight->RotateAmountMax) * Time::Delta();

  if (flight->InOutSprite) {
    // Stays empty if the flight has no sprite of its own, and then Fade leaves the object alone.
    picture = object->Get<Picture>();
    if (picture) {
      picture->Sprite = flight->InOutSprite;
      picture->Layer = flight->InOutSpriteSortingLayer;
      picture->Order = flight->InOutSpriteOrderInLayer;
    } else {
      Log::Error("{0}: {1} has no picture to show", flight->InOutName, object->Name);
    }
  }
  if (flight->MovementType == MovementType::Scale) return;
  // The order belongs to the flight, so the next item gets one more: 10, 11, 12 and so on. Items
  // that only scale have returned before this.
  if (flight->LayerChange == 1) ++flight->InOutSpriteOrderInLayer;
  else if (flight->LayerChange != 0) Log::Error("LayerChange value incorrect, you can enter 0 or 1!");
}

// The flight's own template comes first, then its given object, which is used where it stands, and
// last the manager's template. With WillSetGivenInOutObj the object made here becomes the given
// one, so later items of the flight get the same object.
Ref<Object> FlyingItem::Make() {
  auto parent = InOutManager::Instance->ItemParent;
  if (flight->GivenInOutTemplate) return flight->GivenInOutTemplate.Create(flight->StartPosition, parent);
  if (flight->GivenInOutObject) return flight->GivenInOutObject;
  auto made = InOutManager::Instance->InOutTemplate.Create(flight->StartPosition, parent);
  if (flight->MovementType == MovementType::DropToGroundAndLinear) made->Name = flight->InOutName;
  if (flight->WillSetGivenInOutObj) flight->GivenInOutObject = made;
  return made;
}

void FlyingItem::SetOff() { PlayEffect(flight->MovementParticle, object->Position(), object); }

void FlyingItem::Fade(float part) {
  if (flight->PerformAlphaTransition && picture)
    picture->Color.a = Between(flight->AlphaTransitionStart, flight->AlphaTransitionEnd, part);
}

// --- how it drops
void FlyingItem::BeginDrop() {
  flight->DropXChange = Random::Range(flight->DropXChangeRandomMin, flight->DropXChangeRandomMax) * Time::Delta();
}

void FlyingItem::Drop(float part) {
  float height = InOutManager::Instance->DropAnimCurveY.At(part) * flight->DropYMultiplier;
  // Sideways the steps add up, so this has to run once a frame. The height is reckoned from the
  // start each time: from a y of 2, a curve value of 0.5 and a multiplier of 3 give 3.5.
  object->SetPosition({object->Position().x + flight->DropXChange, flight->StartPosition.y + height});
  float scale = Between(flight->DropStartScale, flight->DropEndScale, part);
  object->SetLocalScale({scale, scale});
}

// --- how it flies straight on
void FlyingItem::FlyStraight(float seconds) {
  Vector2 way = flight->EndPosition - object->Position();
  // The part is the distance left, so it falls towards 0 on the way. Farther off than zeroDistance
  // the picture has AlphaTransitionEnd, and it nears AlphaTransitionStart at the target.
  if (flight->MovementType == MovementType::DropToGroundAndLinear)
    Fade(way.Length() / InOutManager::Instance->zeroDistance);
  float step = speed * seconds;
  // The last step is cut to what is left, so the item can't overshoot, and a distance of 0 is
  // never divided by. With 5 to go and steps of 2 it has 3, then 1 left, and then lands exactly on
  // the end.
  hasArrived = way.Length() <= step;
  object->SetPosition(hasArrived ? flight->EndPosition : object->Position() + way * (step / way.Length()));
  object->SetLocalRotation(object->LocalRotation() + spin);
  speed += flight->SpeedChangeAmount * seconds;
}

// --- how it follows a curve
bool FlyingItem::BeginPath() {
  size.Keys = {{0, flight->StartScale}, {0.4f, flight->MidPointScale}, {1, flight->EndScale}};
  if (flight->MovementType == MovementType::Scale) return true;
  // A single point has no way to follow, and MakeWay would divide by 0 for it. After false the
  // item doesn't land, so neither its sound nor its stop actions come.
  if (flight->Positions.size() == 1) {
    Log::Error("Positions.Length is too short. Needs to be two or more! Aborting InOut!");
    object->Destroy();
    return false;
  }
  if (flight->Positions.empty()) MakeBend();
  else MakeWay();
  for (std::size_t i = 0; i < x.Keys.size(); ++i) Smooth(x, i, 0.025f);
  for (std::size_t i = 0; i < y.Keys.size(); ++i) Smooth(y, i, 0);
  return true;
}

// Over a point to the left or right of the middle of the world, so that rewards come together from all sides and part
// again.
void FlyingItem::MakeBend() {
  bool hasDropped = flight->MovementType == MovementType::DropToGroundAndCurve;
  Vector2 from = hasDropped ? object->Position() : flight->StartPosition, to = flight->EndPosition;
  float first = Random::Range(flight->CurveRandomizerMin, flight->CurveRandomizerMax);
  float second = Random::Range(flight->CurveRandomizerMin, flight->CurveRandomizerMax);
  float middle = MiddleOfBentPath(from, to, Vector2{first, second} * 0.5f);
  // Only x goes through the middle; y has just its two ends. Both begin where the object is now,
  // so that a given object or one that has dropped doesn't jump.
  x.Keys = {{0, object->Position().x}, {0.5f, middle}, {1, to.x}};
  y.Keys = {{0, object->Position().y}, {1, to.y}};
}

void FlyingItem::MakeWay() {
  auto& points = flight->Positions;
  auto& times = flight->TimeOffsets;
  for (std::size_t i = 0; i < points.size(); ++i) {
    // Without a time for each point they are spread evenly: five points get 0, 0.25, 0.5, 0.75 and
    // 1. The first offset, if there is one, shifts them all.
    float evenly = (times.empty() ? 0 : times[0]) + float(i) / (points.size() - 1);
    float time = times.size() == points.size() ? times[i] : evenly;
    x.Keys.push_back({time, points[i].x});
    y.Keys.push_back({time, points[i].y});
  }
}

void FlyingItem::FollowPath(float part) {
  Fade(part);
  object->SetLocalScale({size.At(part), size.At(part)});
  if (flight->MovementType == MovementType::Scale) return;
  object->SetPosition({x.At(part), y.At(part)});
  object->SetLocalRotation(object->LocalRotation() + spin);
}

// --- how it lands
void FlyingItem::Land() {
  PlaySound();
  // The effect hangs on the common parent and not on the item, which may be destroyed two lines
  // on.
  PlayEffect(flight->EndParticle, flight->EndPosition, InOutManager::Instance->ItemParent);
  if (flight->TargetObject) PlayTargetAnimation();
  if (flight->DestroyCreatedInOut) object->Destroy();
  flight->ForEachParticleStopActions.Raise();
}

static SoundName SoundOf(const InOutTuning& flight) {
  switch (flight.AudioType) {
    case AudioType::Menu:
      return flight.MenuAudioName;
    case AudioType::Map:
      return flight.MapAudioName;
    case AudioType::Game:
      return flight.GameAudioName;
    default:
      return {};
  }
}

void FlyingItem::PlaySound() {
  // At least 1, because the index is divided by it. With a spacing of 5, a flight of 12 is heard
  // at items 0, 5 and 10, and a flight of 4 at each item.
  int spacing = std::max(InOutManager::Instance->SoundPlayValueForCoins, 1);
  bool isHeard = flight->MaxAmount < spacing || index % spacing == 0;
  if (!flight->HasSound || !isHeard) return;
  auto& pitches = flight->SoundPitchCurve;
  float pitch = pitches.Keys.empty() ? 1 : pitches.At(float(index) / flight->MaxAmount);
  AudioManager::Instance->PlaySound(SoundOf(*flight), {.pitch = pitch});
}

void FlyingItem::PlayTargetAnimation() {
  switch (flight->MovementType) {
    case MovementType::Linear:
      Log::Info("InOutData.TargetObject Play 3");
      break;
    case MovementType::Curve:
    case MovementType::Scale:
      Log::Info("InOutData.TargetObject Play 4");
      break;
    case MovementType::DropToGroundAndLinear:
      Log::Info("InOutData.TargetObject Play ");
      break;
    default:
      break;
  }
  // A target without an animator, or one without states, just stays still.
  auto animator = flight->TargetObject->Get<Animator>();
  if (animator && !animator->States.empty()) animator->Play(animator->States[0].Name);
}
