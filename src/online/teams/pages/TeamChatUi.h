// The chat of the player's team: who asks for lives, who has sent him some and, for its leaders, who wants to join. It
// is made anew from what the managers know whenever that changes. So rows have nothing of their own: what is on its way
// to the server is known by whom it is about.
#pragma once
#include "app/popups/UiGroup.h"
#include "engine/Complete.h"
#include "engine/Interface.h"
#include "engine/Task.h"
#include "online/teams/FreePlayRequest.h"
#include "online/teams/TeamCandidate.h"

enum class ChatRowOptions { JoinRequest, FreePlayRequest, TeamNotification };

class ChatUiGroup : public UiGroup<ChatRowOptions> {};
class ChatUiMember : public UiMember<ChatRowOptions> {};

class TeamChatUi : public Component {
 public:
  void UpdateChatRows();
  Ref<Object> RowOf(const std::string& asker) const;  // for lives, or to join; none while it is out of sight

  // Those that show: none that is full, and the player's own last.
  static std::vector<FreePlayRequest> ReorderFreePlayRequests(std::vector<FreePlayRequest> requests,
                                                              const std::string& ownId);

 private:
  void OnEnabled() override;
  void OnLateUpdate() override { ShowRows(); }
  void ShowRows();
  struct Entry {
    ChatRowOptions kind;
    FreePlayRequest request;  // of this kind
    TeamCandidate person;     // who wants to join or has sent a life
    float top = 0;            // pixels from the first
  };
  void Add(Entry entry);
  void Fill(Ref<Object> row, const Entry& entry);
  std::string NameOf(const std::string& userId);  // "A player" until it is known
  Task<> LearnName(std::string userId);

  Template rowTemplate;
  Ref<ScrollView> view;
  Ref<Frame> contentParent;
  Ref<Object> Nothing;  // while there are no rows
  Complete<OrderedMap<ChatRowOptions, float>, Each<ChatRowOptions>> Heights;
  float Spacing = 8;
  std::vector<Entry> entries;

  struct Row {
    Ref<Object> object;
    int index;  // of the entry that it shows; below zero: free
  };
  std::vector<Row> rows;  // only as many as are seen
  std::vector<std::string> namesAskedFor;
};
