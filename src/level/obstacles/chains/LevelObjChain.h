// A chain between two places. It carries balls. Each end is nailed to its place or tied to a ball or another obstacle,
// which hangs on it then. A lock can hang on a chain, too. When the lock opens, a tied thing goes or scissors cut it,
// the chain breaks there: it lets go of everything, falls and fades.
#pragma once
#include "level/obstacles/IChainConnect.h"
#include "level/obstacles/LockableLevelObject.h"
#include "level/obstacles/chains/ChainLine.h"

struct LevelObjChainData {
  Vector2 ChainFirstPosition, ChainLastPosition;
  std::string FirstPositionConnectObjName, LastPositionConnectObjName;  // of a ball or obstacle; none: nailed
  float ChainConnectionStrengthOffset = -0.05f;  // between two links, in metres: below zero the chain is taut
  ChainConnectionData ConnectionData;

  void AfterReading();  // fails if an end is too far away
};

struct ChainLinkData {
  Ref<Object> ChainLinkObj;
  std::vector<Ref<Rope>> ChainLinkDJ;  // to the link before it; the last one has another, for its end
};

class LevelObjChain : public LockableLevelObject {
 public:
  void BuildChain();
  void SetChainFirstConnectedObj();  // ties the ends to what the data names
  void SetChainSecondConnectedObj();

  // A chain breaks once. Links from this one on fall away from those before it. Unless scissors have cut it, other
  // balls may fall in from now on.
  void BreakChain(int link);
  void BreakChain(Vector2 place) { BreakChain(FindClosestChainPointFromPosition(place)); }
  int FindClosestChainPointFromPosition(Vector2 place) const { return Attached->FindClosest(place); }
  // It stays whole when what it is tied to goes, which had this name; else it breaks.
  static inline Event<bool(const LevelObjChain&, const std::string& tiedTo)> OutlastsItsEnds;
  static inline Event<bool()> IsCutInSilence;  // but for the scissors
  void SetChainIsBreaking(bool isBreaking) { IsBreaking = isBreaking; }

  // Of the lock that hangs on it.
  void OnLocked() override;
  void OnFreed() override;
  bool OnExplosion(Vector2 place) override;  // spares it while a lock hangs on it

  void SetSpriteShape(const std::string& look);
  const std::vector<ChainLinkData>& GetChainLinks() const { return ChainLinks; }

  LevelObjChainData ChainData;
  bool IsBreaking = false;             // also while scissors are still at it
  float PointToPointDistance = 0.75f;  // about, from link to link
  float chainFadeOutTime = 1;
  Template ChainLinkTemplate, ChainNailTemplate, BreakTemplate;
  std::string NormalChainSS, LockedChainSS, IvyChainSS;  // looks: materials of shapes
  Ref<ChainLine> Attached, Detached;                     // what hangs together, and what has fallen off it

 private:
  struct End {
    bool isTied = false;  // also when what it was tied to has gone
    std::string tiedTo;
    Ref<IChainConnect> ChainConnectInterface;
    Ref<Body> ConnectObjRB;
    Ref<Rope> Joint;
    Ref<Object> Nail;
    Vector2 lastPlace;
  };
  void ReadOwnData(const std::string& json) override;
  std::string OwnData() const override;
  void OnLateUpdate() override;
  void OnDisabled() override;

  ChainLinkData MakeLink(Vector2 place, const ChainLinkData* before, float spacing);
  void Nail(Ref<Rope> joint) const;
  void Tie(End& end, const std::string& name, Ref<Rope> joint);
  void NailLooseEnd(End& end);
  void LetGo();
  void Split(std::size_t link);

  std::vector<ChainLinkData> ChainLinks;
  End first, last;
  bool _hasBreakChainCalledAlready = false;
};
