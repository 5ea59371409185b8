// What the coin store has on its shelves: the two packs that suit the player, coins, and more packs. Its page beside
// the map shows all of it, its window over a level two packs of each kind.
#pragma once
#include "engine/View.h"

class InappEnums;

class InAppStoreManager : public Component {
 public:
  bool ShowsAll = false;
  int GiftsInLine = 6;           // on a card; more than that take two lines
  Ref<Object> Packs, MorePacks;  // those that suit the player, and the others

  void SetInAppVariables();  // as the player, the economy and the device's store have it
  void OpenMoreDeals();      // all of it, until it is opened again

 private:
  void OnAwake() override;
  void OnEnabled() override;
  bool IsOffered(const InappEnums& card, int buyer) const;
  std::vector<Ref<InappEnums>> cards;
  bool isOpenWide = false;
};
