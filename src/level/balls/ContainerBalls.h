// Balls with others inside: layered ice holds one, a chest several.
#pragma once
#include "level/balls/BallBase.h"
#include "level/balls/IIceLayered.h"
#include "level/goals/IBallContainer.h"

// Subclasses say what is inside and how many; Open and ApplyContainerBall work from these answers
// alone and needn't know which container they have.
class ContainerBall : public BallBase, public IBallContainer {
 public:
  struct Content {
    std::string mainType, subType;
  };
  // Returned by value, so Open holds its own copy of the names while it creates balls.
  virtual Content Inside() const = 0;
  void ShowContent(Sprite icon);
  void Open();  // lets out what is inside, and goes

 protected:
  Ref<Picture> InsideSR;
};

struct BallIceLayeredData {  // in the level file
  std::string MainTypeToSpawn, SubTypeToSpawn;
};
class BallIceLayered : public ContainerBall, public IIceLayered {
 public:
  void SetMainAndSubTypeToSpawn(std::string mainType, std::string subType) override;
  Content Inside() const override { return {IceLayeredData.MainTypeToSpawn, IceLayeredData.SubTypeToSpawn}; }
  // Fixed, as OnExplodeIceLayeredBall counts no hits: the first one opens the ball.
  int AmountToDestroy() const override { return 1; }
  int SpawnAmount() const override { return 1; }
  bool IsPinned() const override { return isPinned; }

 private:
  void ReadOwnData(const std::string& json) override;
  std::string OwnData() const override;
  BallIceLayeredData IceLayeredData;
};

// AmountToDestroy is the number of hits left, not the original one: TakeHit lowers it here, and
// OwnData writes what remains.
struct BallChestData {  // in the level file
  int SpawnAmount = 0, AmountToDestroy = 0;
  std::string MainTypeToSpawn, SubTypeToSpawn;
};
class BallChest : public ContainerBall {
 public:
  // Lowers the count and redraws the label, but doesn't open the chest; the caller does that when
  // it gets true.
  bool TakeHit();  // whether it was the last one
  void ApplyEdit() override;
  Content Inside() const override { return {ChestData.MainTypeToSpawn, ChestData.SubTypeToSpawn}; }
  int AmountToDestroy() const override { return ChestData.AmountToDestroy; }
  int SpawnAmount() const override { return ChestData.SpawnAmount; }
  // A chest is pinned whatever its isPinned flag says; layered ice goes by the flag.
  bool IsPinned() const override { return true; }
  bool CanBeTeleported() const override { return false; }

 private:
  void ReadOwnData(const std::string& json) override;
  std::string OwnData() const override;
  void LoadDataGameActions(const BallSaveData& data) override;
  void ShowHitsLeft();
  BallChestData ChestData;
  Ref<Label> ChestAmountToExplodeText;
};
