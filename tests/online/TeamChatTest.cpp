/*
 * Checks in which order a team's open requests are listed, and which are left out.
 */
#include "engine/Test.h"
#include "online/teams/pages/TeamChatUi.h"

// Each entry takes four places: two letters, a digit and a space. "An5 Be2" is read at 0 and 4, so
// the last entry needs no space after it.
static std::vector<FreePlayRequest> Requests(std::string_view owners) {  // "An5 Be2": who asks, and how many have sent
  std::vector<FreePlayRequest> requests;
  for (std::size_t at = 0; at < owners.size(); at += 4) {
    FreePlayRequest request;
    request.ownerId = std::string(owners.substr(at, 2));
    for (int i = 0; i < owners[at + 2] - '0'; ++i) request.AddHelper(Format("{0}", i));
    requests.push_back(request);
  }
  return requests;
}

TEST(TeamChatTest, ShowsOpenRequestsAndThePlayersOwnLast) {
  const struct {
    const char *asked, *shown;
  } cases[] = {
      {"", ""},
      {"An0 Be1 Cy2", "Cy Be An "},
      {"Be1 An4", "Be An "},
      {"Be5 Cy4 An5", "Cy "},
      {"Be1 Cy4", "Be Cy "},
      {"An0 Be5", "An "},
  };
  // Five helpers fill a request, so Be5 and An5 vanish while Cy4 stays.
  for (auto& c : cases) {
    std::string shown;
    for (auto& request : TeamChatUi::ReorderFreePlayRequests(Requests(c.asked), "An")) shown += request.ownerId + " ";
    EXPECT_EQ(shown, c.shown) << c.asked;
  }
}
