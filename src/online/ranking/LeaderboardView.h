// One of the boards as a list. It follows whatever comes of the game server, and stays where the player has scrolled
// it.
//
// Beside its ScrollList; the rows have a LeaderboardRowView. Of all that it refers to, only the list must be there.
#pragma once
#include "engine/Complete.h"
#include "engine/Interface.h"
#include "engine/Text.h"
#include "online/ranking/LeaderboardRowView.h"

struct LeaderboardViewStyle {
  Color colorLocalityActive, colorLocalityInactive;                // of the switch's two halves
  Color textActive, textInactive, outlineActive, outlineInactive;  // of what is written on them
};

class LeaderboardView : public Component {
 public:
  LeaderboardType Type() const { return type; }
  LeaderboardLocality Locality() const { return _locality; }
  const LeaderboardRecords& DataSource() const;

  void UpdateData(LeaderboardType type, LeaderboardLocality locality);  // another list shows from its top
  void UpdateDataForTeamPlayers(LeaderboardRecords records);
  void UpdateView() { Refill(false); }
  Event<> Switched;  // to another list

 private:
  void OnEnabled() override;
  void OnUpdate() override { ShowWhyEmpty(); }
  void Refill(bool showsTop);
  void UpdateStyle();
  void ShowWhyEmpty();
  TextKey WhyEmpty() const;
  float RoomBelowRows(int own) const;

  LeaderboardType type = LeaderboardType::Players;
  LeaderboardLocality _locality = LeaderboardLocality::Global;
  LeaderboardRecords CustomDataSource;  // of team players
  LeaderboardRecords shown;             // as the list was filled; those of the boards may have changed since

  Ref<Picture> worldButtonBackground, localButtonBackground;
  LeaderboardViewStyle style;
  Complete<OrderedMap<LeaderboardType, TextKey>, Each<LeaderboardType, LeaderboardType::TeamPlayers>> emptyTexts;
  Ref<Label> emptyText;  // in place of a list without rows
  Ref<Object> loading;   // the same, while one is on its way

  // At the list's foot: what a PinnedOwnRow shows there.
  Ref<Frame> foot;
  Ref<LeaderboardRowView> ownRow;
};
