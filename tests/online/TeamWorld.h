// A player at level 20 with 150 coins on the game's own server, and others who act at a word.
#pragma once
#include "../platform/gameserver/Awaited.h"
#include "app/goods/Goods.h"
#include "engine/data/Bound.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "liveops/events/LifeController.h"
#include "online/backend/NakamaInitializer.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/teams/NakamaFreePlayManager.h"
#include "online/teams/NakamaSocketMessageHandler.h"
#include "online/teams/NakamaTeamManager.h"
#include "online/teams/mates/TeamMates.h"

// The world member is built before the constructor's body runs, so level and coins are written
// into an existing world and before Start loads the objects that read them. The user id is asked
// for last, once Start has waited for the team to be known.
struct TeamWorld : testing::Test {
  TestWorld world;
  TeamWorld() {
    StaticPlayerPref::SetLastOpenedLevel(20);
    PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::coinTotal, 150);
    Start();
    // Six characters of the user id make the names unique to this player, so "Reds" becomes
    // something like "Reds 1a2b3c" and doesn't count as taken by an earlier run.
    auto run = " " + NakamaSessionProvider::UserId().substr(0, 6);  // a real server remembers earlier ones
    reds += run;
    blues += run;
    bens += run;
    eves += run;
  }
  std::string reds = "Reds", blues = "Blues", bens = "Bens", eves = "Eves";  // names of teams

  // ASSERT_TRUE returns only from Start itself, so a failure here is recorded but the caller goes
  // on.
  void Start() {
    TeamMates::Instance->KeepStill(true);
    world.Load(R"({ "children": [{ "name": "Internet", "InternetConnectionListener": {} },
      { "name": "Game server", "NakamaInitializer": { "requirement": "InternetConnection" } }] })");
    // Tests may read role and team right away, because nothing goes on until the manager knows
    // whether there is a team.
    ASSERT_TRUE(Until([] { return NakamaTeamManager::IsTeamKnown(); }));
  }
  // The new run has to load its objects again, while preferences such as the coins outlast it.
  void Restart() {
    world.Restart();
    Start();
  }
  static NakamaInitializer& Root() { return *NakamaInitializer::Instance; }
  static NakamaTeamManager& Teams() { return *Root().TeamManager; }
  static NakamaFreePlayManager& Lives() { return *Root().FreePlayManager; }
  static TeamMates& Mates() { return *TeamMates::Instance; }
  // Needs a current team, joined or merely asked, because the pointer to it is dereferenced.
  static MatesAtWork MatesInTeam() {  // what they do is done at once
    return {Root().Client->Address(), NakamaSessionProvider::UserId(), *NakamaTeamManager::CurrentUserTeam(), ""};
  }
  static int Coins() { return PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::coinTotal); }
  static TeamUserRole Role() { return NakamaTeamManager::CurrentUserRole(); }
  static int Bank() { return LifeController::Instance->LifeBank; }

  template <class T> T Wait(Task<T> task) { return Awaited(world, task); }
  // The leading colons pick the free function; without them the name would find this member, which
  // takes no world.
  bool Until(Function<bool()> condition) { return ::Until(world, std::move(condition)); }
  // Founds with an empty description, icon 3 and minimum level 0, so a player of any level passes.
  // Success takes 100 coins.
  TeamCreateResult Found(const std::string& name, bool isOpen = true) {
    return Wait(Teams().CreateTeamAsync(name, "", 3, isOpen, 0));
  }
  void FoundAndConnect(bool isOpen = true) {
    ASSERT_EQ(Found(reds, isOpen), TeamCreateResult::Created);
    ASSERT_TRUE(Until([] { return Root().SocketMessageHandler->IsConnected(); }));
  }
  // Any name but "Ben" gets Eve's team name. Afterwards the player is a member of an open team, or
  // has an unanswered request at a closed one.
  void JoinTeamOf(const std::string& name, bool isOpen) {
    auto& team = name == "Ben" ? bens : eves;
    Mates().Found(name, team, isOpen);
    auto found = *Wait(Teams().SearchTeamsCaseInsensitiveAsync(team));
    ASSERT_EQ(found.size(), 1u);
    ASSERT_EQ(Wait(Teams().TryJoinTeamAsync(found[0]->Id)), isOpen ? TeamJoinResult::Joined : TeamJoinResult::Pending);
  }
};

// The server acts, but its answer to one call gets lost on the way; or the call itself comes late.
struct ForgetfulClient : HttpGameServerClient {
  using HttpGameServerClient::HttpGameServerClient;
  // Endings of request paths; an empty one switches its behaviour off.
  std::string forgets, delays;
  // The withheld call, sent when a test invokes this. A further delayed call replaces it.
  Function<Task<std::string>()> late;
  // The delay is checked before anything is sent, so the server knows nothing of that call. The
  // loss comes after the answer, so there the server has already acted. In both cases the caller
  // sees just an exception.
  Task<std::string> Call(std::string method, std::string path, std::string authorization, std::string body) override {
    if (!delays.empty() && path.ends_with(delays)) {
      // Copies the arguments, since they must outlive this call, but keeps a pointer to the
      // client, which must still exist when the call is made. Naming the base class bypasses this
      // override, so the late call isn't delayed again.
      late = [=, this] { return HttpGameServerClient::Call(method, path, authorization, body); };
      throw std::runtime_error("there is no answer in time");
    }
    auto answer = co_await HttpGameServerClient::Call(method, path, authorization, body);
    if (!forgets.empty() && path.ends_with(forgets)) throw std::runtime_error("the answer was lost");
    co_return answer;
  }
};
