/*
 * Strings bodies together with ropes between two places, watches what the ends are tied to, and
 * breaks the row once. Reading the level data builds the links with both ends nailed; tying an end
 * comes after that, as it uses the joints of the built links. Late updates look after the tied
 * bodies, and a lost one leads to a new nail or a break. The ways to break meet in BreakChain,
 * which frees the ends, splits the row and fades it out. Indices into ChainLinks and into the
 * links of Attached must agree until then.
 */
#include "level/obstacles/chains/LevelObjChain.h"

#include "app/audio/AudioManager.h"
#include "engine/Tween.h"
#include "level/balls/BallManager.h"
#include "level/balls/ShowBriefly.h"
#include "level/files/AdditionalData.h"
#include "level/files/AllowPlace.h"
#include "level/obstacles/LevelObjsManager.h"
#include "level/view/LevelFieldsManager.h"

DESCRIBE(ChainConnectionData, IsColliderEnabled, RBType)
DESCRIBE(LevelObjChainData, ChainFirstPosition, ChainLastPosition, FirstPositionConnectObjName,
         LastPositionConnectObjName, ChainConnectionStrengthOffset, ConnectionData, AfterReading)
DESCRIBE(LevelObjChain, ChainData, PointToPointDistance, chainFadeOutTime, ChainLinkTemplate, ChainNailTemplate,
         BreakTemplate, NormalChainSS, LockedChainSS, IvyChainSS, Attached, Detached, IsBreaking)

static constexpr float endLength = 0.1f;  // of the joints that hold the two ends, in metres
static constexpr int behindBalls = -10;   // so that a tied ball shows its whole face

// --- level files
void LevelObjChainData::AfterReading() {
  for (Vector2 end : {ChainFirstPosition, ChainLastPosition}) AllowPlace(end);
}
void LevelObjChain::ReadOwnData(const std::string& json) {
  ChainData = ReadAdditionalData<LevelObjChainData>(json);
  if (auto fields = LevelFieldsManager::Instance) object->SetPosition(fields->GetFieldPositionByIndex(0));
  BuildChain();
}
std::string LevelObjChain::OwnData() const {
  auto data = ChainData;
  auto& links = Attached->Links();
  if (!links.empty()) {
    data.ChainFirstPosition = links.front()->Position();
    data.ChainLastPosition = links.back()->Position();
  }
  return ToJson(data);
}

// --- building
void LevelObjChain::BuildChain() {
  for (auto& link : std::exchange(ChainLinks, {})) link.ChainLinkObj->DestroyNow();
  Vector2 from = ChainData.ChainFirstPosition, way = ChainData.ChainLastPosition - from;
  static constexpr float rounding = 1e-4f;
  static constexpr float mostLinks = 200;  // a damaged file would ask for thousands
  // Rounds up to whole gaps: 2 m at 0.75 m gives 2.67, so 3 gaps and 4 links. The rounding term
  // keeps 3 m at 4 gaps even if the division comes out a hair above 4. At least one gap is made,
  // so equal ends still get two links and nothing below divides by zero.
  int count = int(std::clamp(std::ceil(way.Length() / PointToPointDistance - rounding), 1.0f, mostLinks));
  for (int i = 0; i <= count; ++i)
    ChainLinks.push_back(MakeLink(from + way * (float(i) / float(count)), i ? &ChainLinks.back() : nullptr,
                                  way.Length() / float(count)));

  // This link already has a rope to the one before it and gets a second for its own end. The first
  // link's single rope was nailed in MakeLink. So front().front() and back().back() are the end
  // joints that Tie is given.
  auto& lastLink = ChainLinks.back();
  lastLink.ChainLinkDJ.push_back(lastLink.ChainLinkObj->Add<Rope>());
  Nail(lastLink.ChainLinkDJ.back());
  first.Nail = ChainNailTemplate.Create(from, ChainLinks.front().ChainLinkObj);
  last.Nail = ChainNailTemplate.Create(ChainData.ChainLastPosition, lastLink.ChainLinkObj);

  std::vector<Ref<Object>> links;
  for (auto& link : ChainLinks) links.push_back(link.ChainLinkObj);
  Attached->Follow(std::move(links));
  SetSpriteShape(NormalChainSS);
}

ChainLinkData LevelObjChain::MakeLink(Vector2 place, const ChainLinkData* before, float spacing) {
  auto link = ChainLinkTemplate.Create(place, object);
  auto joint = link->Get<Rope>();
  if (before) {
    joint->FindsConnectedAnchor = false;
    joint->ConnectedBody = before->ChainLinkObj->Get<Body>();
    joint->Length = spacing + ChainData.ChainConnectionStrengthOffset;
  } else {
    Nail(joint);
  }
  return {link, {joint}};
}

// The anchor is a place in the level here, so the joint must have no ConnectedBody; Tie, which
// sets one, uses a zero anchor instead.
void LevelObjChain::Nail(Ref<Rope> joint) const {
  joint->FindsConnectedAnchor = false;
  joint->ConnectedAnchor = joint->object->Position();
  joint->Length = endLength;
}

void LevelObjChain::SetSpriteShape(const std::string& look) {
  Attached->SetLook(look);
  Detached->SetLook(look);
}

// --- what hangs on its ends
void LevelObjChain::SetChainFirstConnectedObj() {
  Tie(first, ChainData.FirstPositionConnectObjName, ChainLinks.front().ChainLinkDJ.front());
}
void LevelObjChain::SetChainSecondConnectedObj() {
  Tie(last, ChainData.LastPositionConnectObjName, ChainLinks.back().ChainLinkDJ.back());
}

// Turns a nailed end into a tied one. An obstacle wins over a ball of the same name. If what is
// found lacks an IChainConnect or a body, the end stays nailed.
void LevelObjChain::Tie(End& end, const std::string& name, Ref<Rope> joint) {
  if (end.isTied || _hasBreakChainCalledAlready || name.empty()) return;
  auto ball = BallManager::Instance->GetBallByName(name);
  auto levelObj = LevelObjsManager::Instance->GetLevelObjByName(name);
  auto found = levelObj ? levelObj->object : ball ? ball->object : nullptr;
  auto tied = found ? found->Get<IChainConnect>() : nullptr;
  auto body = found ? found->GetInChildren<Body>() : nullptr;
  if (!tied || !body) return;

  if (end.Nail) end.Nail->Destroy();
  end = {true, name, tied, body, joint, nullptr, body->object->Position()};
  joint->ConnectedAnchor = {};
  joint->ConnectedBody = body;
  Attached->Pass(body);
  Attached->Get<Shape>()->Order = behindBalls;
  if (ball && ball->MainType == "MissionLineCollect") {  // ivy holds animals: nothing lies on it
    SetSpriteShape(IvyChainSS);
    Attached->PassAll();
  }
  tied->OnChainConnect(ChainData.ConnectionData);
}

// Whatever hangs on it can go at any time.
void LevelObjChain::OnLateUpdate() {
  for (auto* end : {&first, &last}) {
    if (!end->isTied) continue;
    bool isThere = end->ConnectObjRB && end->ConnectObjRB->object->IsActiveInTree();
    // Noted while the body is there, because a break needs the place after the body has gone.
    if (isThere) end->lastPlace = end->ConnectObjRB->object->Position();
    else if (OutlastsItsEnds.Ask(*this, end->tiedTo)) NailLooseEnd(*end);
    else return BreakChain(end->lastPlace);
  }
}

void LevelObjChain::NailLooseEnd(End& end) {
  end.isTied = false;
  end.Joint->SetEnabled(false);  // it has ended with what it held: another one begins
  end.Joint->ConnectedBody = nullptr;
  Nail(end.Joint);
  end.Joint->SetEnabled(true);
  end.Nail = ChainNailTemplate.Create(end.Joint->object->Position(), end.Joint->object);
}

// Clearing isTied first lets each tie be undone once, although BreakChain calls this and the fade
// ends in OnDisabled, which calls it again.
void LevelObjChain::LetGo() {
  for (auto* end : {&first, &last}) {
    if (!std::exchange(end->isTied, false)) continue;
    end->Joint->ConnectedBody = nullptr;
    if (end->ChainConnectInterface) end->ChainConnectInterface->OnChainDisconnect(ChainData.ConnectionData);
  }
}
void LevelObjChain::OnDisabled() {
  LetGo();
  BaseLevelObject::OnDisabled();
}

// --- the lock that hangs on it
void LevelObjChain::OnLocked() {
  if (!AttachedLock || _hasBreakChainCalledAlready) return;
  auto lock = AttachedLock->object;
  auto link = Attached->Links()[std::size_t(FindClosestChainPointFromPosition(lock->Position()))];
  lock->SetParent(object);  // goes where the chain goes
  if (auto body = lock->GetInChildren<Body>()) BodyCondition().ApplyTo(*body);
  if (auto hinge = lock->GetInChildren<Hinge>()) {
    // Brings the hinge's anchor onto the link: for a link at (2, 5) and an anchor of (0, 0.3) the
    // lock goes to (2, 4.7).
    lock->SetPosition(link->Position() - hinge->Anchor);
    hinge->FindsConnectedAnchor = false;
    hinge->ConnectedAnchor = {};
    hinge->ConnectedBody = link->Get<Body>();
  }
  SetSpriteShape(LockedChainSS);
}

// Breaks at the link nearest to the lock, or without a lock in the middle: index 2 of 5 links. The
// lock changes its parent first, or it would be switched off with the chain before it has fallen
// away.
void LevelObjChain::OnFreed() {
  int link = int(Attached->Links().size()) / 2;
  if (auto lock = std::exchange(AttachedLock, nullptr)) {
    link = FindClosestChainPointFromPosition(lock->object->Position());
    lock->object->SetParent(LevelObjsManager::Instance->object);
  }
  BreakChain(link);
}

bool LevelObjChain::OnExplosion(Vector2 place) {
  if (IsHasLock()) return false;
  BreakChain(place);
  return true;
}

// --- breaking
void LevelObjChain::BreakChain(int link) {
  if (std::exchange(_hasBreakChainCalledAlready, true)) return;
  // Scissors set IsBreaking before they cut, so an old value of true tells their cut from the
  // other breaks.
  bool isCut = std::exchange(IsBreaking, true);
  Attached->PassAll();
  LetGo();
  for (auto& part : ChainLinks) {
    auto body = part.ChainLinkObj->Get<Body>();
    body->GravityScale = 1;
    body->Drag = 0;
  }
  Split(std::size_t(link));
  if (!isCut || !IsCutInSilence.Ask()) AudioManager::Instance->PlaySound(GameAudioNames::DisableChainSound);
  Tween::Fade(object, 0, chainFadeOutTime).Ease(Ease::InQuad).Then([this] { object->SetActive(false); });
  if (!isCut) TrySetSpawnerData();
}

// With link 2 of 5, the rope to link 1 is switched off, links 2 to 4 go to Detached and 0 and 1
// stay in Attached. An index out of range splits nothing; a negative one ends up there too, as the
// cast in BreakChain makes it huge.
void LevelObjChain::Split(std::size_t link) {
  auto links = Attached->Links();
  if (link >= links.size()) return;
  ChainLinks[link].ChainLinkDJ.front()->SetEnabled(false);
  ShowBriefly(BreakTemplate, links[link]->Position());
  auto cut = links.begin() + std::ptrdiff_t(link);
  Detached->Follow({cut, links.end()});
  Attached->Follow({links.begin(), cut});
}
