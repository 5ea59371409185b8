/*
 * Gives the team mates their turns and carries out single acts at a word. Live calls Look every
 * second, and when something may be due Look runs MatesAtWork::LiveOn beside the game, one turn at
 * a time, then stores the memory it brings back. Remember keeps that memory in step with the
 * player's team and role. The single acts, such as Join and Send, go to the server directly,
 * without regard to isBusy or the stored memory, and most then wait until the game has heard of
 * them.
 */
#include "online/teams/mates/TeamMates.h"

#include "engine/world/World.h"
#include "foundation/time/Clock.h"
#include "online/backend/NakamaInitializer.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/teams/AccountNote.h"
#include "online/teams/NakamaFreePlayManager.h"
#include "online/teams/NakamaSocketMessageHandler.h"
#include "online/teams/NakamaTeamManager.h"
#include "platform/gameserver/local/LocalGameServers.h"

DESCRIBE(TeamMates, KeepStill, Found, Join, Ask, Send, Answer, Treat)

static constexpr Stored<int> isKeptStill{"teamMatesStill"};
static AccountNote StoredMemory() { return {"teamMates", NakamaSessionProvider::UserId()}; }
// An account without a note starts with an empty memory: no team, no role, and since at 0.
static MatesMemory Memory() {
  auto text = StoredMemory().Get();
  return text.empty() ? MatesMemory() : FromJson<MatesMemory>(text);
}
static std::int64_t Now() { return Clock::NetworkUtcNow().UnixSeconds(); }
static MatesAtWork AtWork(const NakamaTeam& team) {
  auto& root = *NakamaInitializer::Instance;
  return {root.Client->Address(), NakamaSessionProvider::UserId(), team, root.UserRegionService->UserRegionCode()};
}

// --- by themselves
static auto begin = NakamaTeamManager::TeamChanged.Always([] { TeamMates::Instance->Id(); });

TeamMates::TeamMates() {
  NakamaTeamManager::TeamChanged.Add(this, [this] {
    // Without this a change of team could go unnoticed by the mates for up to an hour. Remembering
    // at once makes since the moment of the change, from which their delays count.
    next = 0;
    Remember(Now());
  });
  NakamaFreePlayManager::FreePlayRequestsChanged.Add(this, [this] { next = 0; });
  Live().Forget();
}
// Holds back new turns alone. One that is already running ends as usual, and the single acts still
// work.
void TeamMates::KeepStill(bool isStill) { isKeptStill = isStill; }

Task<> TeamMates::Live() {
  for (;;) {
    co_await Seconds(1);
    Look();
  }
}

void TeamMates::Remember(std::int64_t now) {
  // A team that isn't known yet must not pass for no team: that would clear came and start since
  // anew.
  if (!NakamaTeamManager::IsTeamKnown()) return;
  auto memory = Memory();
  auto team = NakamaTeamManager::CurrentUserTeam();
  auto teamId = team ? team->Id : "";
  auto role = NakamaTeamManager::CurrentUserRole();
  // A since that lies ahead, after the clock was set back, counts as a change too, or the delays
  // would start far too late.
  if (memory.teamId == teamId && memory.role == role && memory.since <= now) return;
  // A new role in the same team keeps the names, so that nobody is brought in twice.
  if (memory.teamId != teamId) memory.came.clear();
  memory.teamId = teamId;
  memory.role = role;
  memory.since = now;
  memory.hasAnswered = false;
  StoredMemory().Set(ToJson(memory));
}

void TeamMates::Look() {
  auto root = NakamaInitializer::Instance;
  if (isBusy || isKeptStill || !root || !root->IsInitialized || !LocalGameServers::Instance->IsInUse()) return;
  if (Clock::IsNetworkTimeDue()) return;
  auto now = Now();
  Remember(now);
  auto team = NakamaTeamManager::CurrentUserTeam();
  if (!team) return;
  constexpr int longest = 3600, untilNextTry = 60;
  // A next more than an hour ahead can only come from a clock that was set back, so it doesn't
  // hold. With now at 1000, 4600 is waited for, but 9000 isn't.
  if (now < next && next - now <= longest) return;

  struct Turn {
    MatesAtWork work;
    MatesMemory memory;
    std::int64_t next;
    std::string error;
  };
  // The turn has its own copies of team and memory, so the work beside the game shares nothing
  // with this entity. LiveOn replaces the 60 seconds only if it returns. After an error they
  // stand, and the next try is a minute later.
  auto turn = std::make_shared<Turn>(Turn{AtWork(*team), Memory(), now + untilNextTry, ""});
  isBusy = true;
  // Set before the work starts: if an event puts next to 0 meanwhile, the min below keeps the 0
  // and Look goes again at once.
  next = now + longest;
  World::RunBeside(
      [turn, now] {
        try {
          turn->next = turn->work.LiveOn(turn->memory, now);
        } catch (const std::exception& error) {
          turn->error = error.what();
        }
      },
      [turn, self = Ref<TeamMates>(this)] {
        // The entity can be gone by the time the work ends.
        if (!self) return;
        self->isBusy = false;
        self->next = std::min(self->next, turn->next);
        auto memory = Memory();
        bool isSame = memory.teamId == turn->memory.teamId && memory.role == turn->memory.role;
        // Remember may have stored another team, role or since during the turn, and the old copy
        // mustn't overwrite that. It is stored after an error too, so that what was done before it
        // isn't done again.
        if (isSame && memory.since == turn->memory.since) StoredMemory().Set(ToJson(turn->memory));
        if (!turn->error.empty()) Log::Warning("Team mates are kept from something: {0}", turn->error);
      });
}

// --- at a word
static NakamaTeam PlayersTeam() {
  auto team = NakamaTeamManager::CurrentUserTeam();
  if (!team) throw std::runtime_error("the player has no team");
  return *team;
}
// Whether the game hears it over its socket, if it has one.
class GameHears {
 public:
  // Has to be made before the act and waited on after it, so that word which comes in between
  // isn't missed.
  explicit GameHears(const OtherPlayer& who) : text(who.Id()) {}
  void Wait() {
    constexpr double patience = 5;
    auto& line = NakamaInitializer::Instance->SocketMessageHandler;
    // Without a connected socket no word can come, so there is no waiting.
    if (line->Socket() && line->Socket()->IsConnected()) text.HasCome(patience);
  }

 private:
  AwaitedText text;
};

void TeamMates::Found(std::string name, std::string team, bool isOpen) {
  // An empty team will do, because PlayNewcomer uses only the address and the player's id.
  auto founder = AtWork({}).PlayNewcomer(name);
  founder.Call("GroupCreationWithValues", {{"name", team},
                                           {"lang", NakamaInitializer::Instance->UserRegionService->UserRegionCode()},
                                           {"avatar_url", "0"},
                                           {"open", isOpen},
                                           {"metadata", {{"min_level", 0}}}});
}

OtherPlayer TeamMates::Find(const std::string& name) {
  auto work = AtWork(PlayersTeam());
  for (auto& member : work.Members())
    if (member.name == name) return work.Play(member);
  // Nobody in the team has that name, so he comes as a newcomer. If the team is closed, this only
  // makes a request.
  Join(name);
  return work.PlayNewcomer(name);
}
void TeamMates::Join(std::string name) {
  auto work = AtWork(PlayersTeam());
  auto mate = work.PlayNewcomer(name);
  GameHears game(mate);
  work.Join(mate);
  bool isIn = mate.Ask("GET", "/v2/user/" + mate.Id() + "/group?limit=1").contains("user_groups");
  // To a closed team he has only asked to come, and the wait is then limited to a player whose
  // role lets him update the team.
  if (isIn && (PlayersTeam().IsOpen || CanUpdateTeam(PlayersTeam().CurrentUserRole))) game.Wait();
}
void TeamMates::Ask(std::string name) {
  auto mate = Find(name);
  GameHears game(mate);
  if (!AtWork(PlayersTeam()).Ask(mate, name, Now())) throw std::runtime_error(name + " has asked already");
  game.Wait();
}
void TeamMates::Send(std::string name) {
  auto mate = Find(name);
  GameHears game(mate);
  // The player is the owner here, so it is his request that the life goes to.
  if (!AtWork(PlayersTeam()).Send(mate, NakamaSessionProvider::UserId(), Now()))
    throw std::runtime_error("the life isn't taken");
  game.Wait();
}
void TeamMates::Answer(bool isWelcome) {
  AwaitedText accepted(R"("code":-4)");
  AtWork(PlayersTeam()).Answer(isWelcome);
  constexpr double patience = 5;
  // Only a welcome is waited for. A refusal returns as soon as the server has answered.
  if (isWelcome) accepted.HasCome(patience);
}
void TeamMates::Treat(std::string how) {
  auto work = AtWork(PlayersTeam());
  auto player = NakamaSessionProvider::UserId();
  AwaitedText heard(player);
  // The word becomes part of the path: "promote" gives /v2/group/<team>/promote?user_ids=<player>.
  // The first member acts, and at(0) throws if the player has no mates.
  work.Play(work.Members().at(0)).Ask("POST", "/v2/group/" + PlayersTeam().Id + "/" + how + "?user_ids=" + player);
  constexpr double patience = 5;
  heard.HasCome(patience);
}
