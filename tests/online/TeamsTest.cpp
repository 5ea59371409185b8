// What a player does with a team. .ci/run plays this on a real server, too.
#include "TeamWorld.h"
#include "online/ranking/NakamaLeaderboardManager.h"
#include "platform/gameserver/GameServerLine.h"

struct TeamsTest : TeamWorld {};

// --- founding
TEST_F(TeamsTest, FoundingCostsCoinsOnce) {
  Mates().Found("Ben", blues, true);
  EXPECT_EQ(Found(blues), TeamCreateResult::NameTaken);
  EXPECT_EQ(Found("No"), TeamCreateResult::Failed);
  EXPECT_EQ(Wait(Teams().CreateTeamAsync(reds, "", 3, true, 50)), TeamCreateResult::Failed) << "above his own level";
  // None of the three refusals above has cost anything.
  EXPECT_EQ(Coins(), 150);
  EXPECT_EQ(Found(reds), TeamCreateResult::Created);
  // A team costs 100 coins: 150 - 100 = 50.
  EXPECT_EQ(Coins(), 50);
  EXPECT_EQ(Role(), TeamUserRole::SuperAdmin);
  EXPECT_EQ(Found("Greens"), TeamCreateResult::Failed) << "he has one";
  // A fresh start looks at the team again and must not take the price a second time.
  Restart();
  EXPECT_EQ(Coins(), 50);
  EXPECT_EQ(NakamaTeamManager::CurrentUserTeam()->Name, reds);
}

TEST_F(TeamsTest, FoundingIsPaidForEvenIfNobodyHearsOfIt) {
  // Runs whenever a call leaves. Answers get lost from the moment a key with "unpaidTeam" is in
  // storage, so the calls before it still work and the founding itself reaches the server unheard.
  GameServerLine::Instance->Leaving.Add(&Teams(), [] {
    auto keys = Storage::Keys();
    GameServerLine::Instance->LosesAnswers =
        std::ranges::any_of(keys, [](auto& key) { return key.starts_with("unpaidTeam"); });
  });
  EXPECT_EQ(Found(reds), TeamCreateResult::Failed);
  // Nothing is taken while the outcome is unknown.
  EXPECT_EQ(Coins(), 150);
  // Less than the price of 100, to see what happens when the debt can't be paid in full.
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::coinTotal, 70);
  // Has to come before the restart, because Start waits for an answer about the team.
  GameServerLine::Instance->LosesAnswers = false;
  Restart();
  EXPECT_EQ(Role(), TeamUserRole::SuperAdmin);
  // The 70 coins are taken and the balance stops at 0 instead of falling to -30.
  EXPECT_EQ(Coins(), 0) << "what is there";
}

TEST_F(TeamsTest, FoundingIsPaidForHoweverLateItHappens) {
  ForgetfulClient client(Root().Client->Address());
  // The founding call is kept back in client.late, so for the server it hasn't happened yet.
  client.delays = "/GroupCreationWithValues";
  // A second manager for the same player: it shares session, region and leaderboard with the
  // game's own, and only its calls go through the forgetful client.
  NakamaTeamManager teams(client, 50, *Root().SessionProvider, *Root().UserRegionService, *Root().LeaderboardManager);
  EXPECT_EQ(Wait(teams.CreateTeamAsync(reds, "", 3, true, 0)), TeamCreateResult::Failed);
  // Only now does the server found the team, long after the manager has reported a failure.
  Wait(client.late());
  // The game's own manager comes upon the team here. The attempt fails, yet the price of the late
  // founding is due: 150 - 100 = 50.
  EXPECT_EQ(Found(reds), TeamCreateResult::Failed) << "he has it";
  EXPECT_EQ(Coins(), 50);
}

// Whether the name was taken or the call was lost: a team that he comes to lead later is somebody else's.
TEST_F(TeamsTest, OnlyFoundingCostsCoins) {
  ForgetfulClient client(Root().Client->Address());
  // The test never invokes client.late, so the lost founding doesn't reach the server at all.
  client.delays = "/GroupCreationWithValues";
  NakamaTeamManager teams(client, 50, *Root().SessionProvider, *Root().UserRegionService, *Root().LeaderboardManager);
  // The first round fails because Ben holds the name, the second because the call gets no answer.
  // Both leave the player without a team of his own making.
  for (bool isLost : {false, true}) {
    Mates().Found("Ben", blues, true);
    // The two rounds differ in manager as well as in name: only the second one goes through the
    // client that holds calls back.
    auto founding =
        isLost ? teams.CreateTeamAsync(reds, "", 3, true, 0) : Teams().CreateTeamAsync(blues, "", 3, true, 0);
    EXPECT_EQ(Wait(founding), isLost ? TeamCreateResult::Failed : TeamCreateResult::NameTaken);
    auto id = Wait(Teams().SearchTeamsCaseInsensitiveAsync(blues))->at(0)->Id;
    EXPECT_EQ(Wait(Teams().TryJoinTeamAsync(id)), TeamJoinResult::Joined);
    auto mates = MatesInTeam();
    // Ben was the leader, and when he leaves, the player who remains inherits the lead. That is
    // the same role a founder has, so the role alone can't prove that a founding is unpaid.
    mates.PlayNewcomer("Ben").Call("GroupLeaving", {{"group_id", id}});
    // Fetches the new role from the server before it is checked.
    Wait(Teams().RefreshCurrentUserTeamAsync());
    EXPECT_EQ(Role(), TeamUserRole::SuperAdmin);
    // He leads a team after a failed founding and still has all his coins.
    EXPECT_EQ(Coins(), 150);
    // The second round has to start without a team, too.
    EXPECT_TRUE(Wait(Teams().LeaveTeamAsync()));
  }
}

TEST_F(TeamsTest, AnOpenRequestEndsOnlyWithAnotherTeam) {
  JoinTeamOf("Ben", false);
  // A founding that fails must leave the request as it was.
  EXPECT_EQ(Found(bens), TeamCreateResult::NameTaken);
  EXPECT_EQ(Role(), TeamUserRole::JoinRequest);
  // Kept now, because the founding below replaces the current team.
  auto asked = NakamaTeamManager::CurrentUserTeam()->Id;
  EXPECT_EQ(Found(reds), TeamCreateResult::Created);
  auto me = Wait(Root().SessionProvider->PrepareSessionAsync());
  // Asks the server instead of the manager, and repeatedly, since the request may be withdrawn
  // only after the founding has been reported.
  EXPECT_TRUE(
      Until([&] { return Wait(Root().Client->ListGroupUsersAsync(me, asked, GroupState::JoinRequest, 10)).empty(); }));
}

TEST_F(TeamsTest, ATeamThatTakesTheFounderInMeanwhileIsLeft) {
  JoinTeamOf("Ben", false);
  // A copy, for the current team is another one once the founding is through.
  auto asked = *NakamaTeamManager::CurrentUserTeam();
  bool isIn = false;
  // Lets Ben's team accept the player at the worst moment: when the founding has begun and its key
  // is in storage, but its outcome isn't known.
  GameServerLine::Instance->Leaving.Add(&Teams(), [&] {
    auto keys = Storage::Keys();
    bool isFounding = std::ranges::any_of(keys, [](auto& key) { return key.starts_with("unpaidTeam"); });
    // The order of the two conditions matters. Calls before the founding return without touching
    // isIn; the first one during it finds false, sets true and goes on; later ones find true and
    // return. So the request is answered once.
    if (!isFounding || std::exchange(isIn, true)) return;
    MatesAtWork(Root().Client->Address(), NakamaSessionProvider::UserId(), asked, "").Answer(true);
  });
  EXPECT_EQ(Found(reds), TeamCreateResult::Created);
  // Without this the test could pass although the acceptance never took place.
  EXPECT_TRUE(isIn);
  auto me = Wait(Root().SessionProvider->PrepareSessionAsync());
  // For a while the server may count him in both teams. The one he didn't found has to be left,
  // until a single one remains.
  EXPECT_TRUE(
      Until([&] { return Wait(Root().Client->ListUserGroupsAsync(me, me.UserId, std::nullopt, 10)).size() == 1; }));
  EXPECT_EQ(NakamaTeamManager::CurrentUserTeam()->Name, reds);
}

TEST_F(TeamsTest, ChangesOnlyWhatIsAsked) {
  ASSERT_EQ(Wait(Teams().CreateTeamAsync(reds, "We pop", 3, true, 0)), TeamCreateResult::Created);
  // Sets the fields the caller names and leaves the others unset, which means unchanged. Anything
  // but Updated counts as false.
  auto change = [&](auto set) {
    NakamaTeamManager::TeamChange change;
    set(change);
    return Wait(Teams().UpdateTeamAsync(change)) == TeamUpdateResult::Updated;
  };
  auto team = [] { return NakamaTeamManager::CurrentUserTeam(); };
  // A change without content isn't reported as an update.
  EXPECT_FALSE(change([](auto&) {}));
  EXPECT_TRUE(change([](auto& c) { c.IsOpen = false; }));
  EXPECT_EQ(team()->Description, "We pop");
  EXPECT_EQ(team()->IconIndex, 3);
  // A blank description is stored as an empty one, which differs from an unset field: it does
  // erase "We pop".
  EXPECT_TRUE(change([](auto& c) { c.Description = " "; }));
  EXPECT_EQ(team()->Description, "");
  EXPECT_FALSE(team()->IsOpen);
  // The player is at level 20, and a leader can't ask for more than he has reached himself.
  EXPECT_FALSE(change([](auto& c) { c.MinLevel = 50; })) << "above his own";
  StaticPlayerPref::SetLastOpenedLevel(60);
  EXPECT_TRUE(change([](auto& c) { c.MinLevel = 50; })) << "nobody has a score yet";
  EXPECT_EQ(team()->MinLevel, 50);
}

TEST_F(TeamsTest, AsksForNoLevelThatAMemberHasntReached) {
  // High enough for both levels tried below, so that only Ben's record can stand in the way.
  StaticPlayerPref::SetLastOpenedLevel(160);
  ASSERT_EQ(Found(reds), TeamCreateResult::Created);
  Mates().Join("Ben");
  auto mates = MatesInTeam();
  // Ben's score of 149 is one short of the first level tried.
  mates.PlayNewcomer("Ben").Call("rpc_write_record", {{"leaderboardId", "ENGLISH"}, {"score", 149}, {"subScore", 1}});
  // 150 is above Ben's 149 and refused; 100 is below it and accepted. The refusal comes first, so
  // it must not block the later change.
  for (int level : {150, 100}) {
    NakamaTeamManager::TeamChange change;
    change.MinLevel = level;
    EXPECT_EQ(Wait(Teams().UpdateTeamAsync(change)),
              level == 150 ? TeamUpdateResult::LevelTooHigh : TeamUpdateResult::Updated);
  }
}

// --- joining
TEST_F(TeamsTest, HearsWhetherAClosedTeamWantsHim) {
  JoinTeamOf("Ben", false);
  EXPECT_EQ(Role(), TeamUserRole::JoinRequest);
  // The socket has to be open before Ben answers, so that the news can come over it.
  ASSERT_TRUE(Until([] { return Root().SocketMessageHandler->Socket()->IsConnected(); }));
  Mates().Answer(true);
  EXPECT_TRUE(Until([] { return Role() == TeamUserRole::Member; }));
  // Ben and the player.
  EXPECT_EQ(NakamaTeamManager::CurrentUserTeam()->MemberCount, 2);
  EXPECT_TRUE(Wait(Teams().LeaveTeamAsync()));
  EXPECT_EQ(Role(), TeamUserRole::None);
}
TEST_F(TeamsTest, LearnsThatATeamWantsHimWhenTheLineIsBack) {
  JoinTeamOf("Ben", false);
  auto& line = *Root().SocketMessageHandler;
  // Socket() may still be null at first, hence the check before it is used.
  ASSERT_TRUE(Until([&] { return line.Socket() && line.Socket()->IsConnected(); }));
  line.DisconnectTeamChannelAsync().Forget();
  // Ben's answer must fall into the time without a socket; otherwise this would be the same case
  // as the test above.
  ASSERT_TRUE(Until([&] { return !line.Socket(); }));
  MatesInTeam().Answer(true);
  // Nobody repeats the news, so connecting again has to bring the new role.
  line.RetryConnectionAsync().Forget();
  EXPECT_TRUE(Until([] { return Role() == TeamUserRole::Member; }));
}

TEST_F(TeamsTest, ComesIntoOneTeamHoweverHastyHeIs) {
  Mates().Found("Ben", bens, true);
  auto found = Wait(Teams().SearchTeamsCaseInsensitiveAsync(bens))->at(0);
  // Isn't awaited on purpose: the founding in the next line starts while the joining is under way.
  auto joined = Teams().TryJoinTeamAsync(found->Id);
  // Refused because of the joining, not because of the name, which is free.
  EXPECT_EQ(Found(reds), TeamCreateResult::Failed);
  EXPECT_EQ(Wait(joined), TeamJoinResult::Joined);
  EXPECT_EQ(Coins(), 150);
  auto me = Wait(Root().SessionProvider->PrepareSessionAsync());
  // The server's own list shows that no second team came of it.
  EXPECT_EQ(Wait(Root().Client->ListUserGroupsAsync(me, me.UserId, std::nullopt, 10)).size(), 1u);
}

TEST_F(TeamsTest, IsToldWhatNoSecondTryWouldChange) {
  // A well-formed id that belongs to no team. Refused sets this apart from failures where trying
  // again may help.
  EXPECT_EQ(Wait(Teams().TryJoinTeamAsync("11111111-1111-1111-1111-111111111111")), TeamJoinResult::Refused) << "gone";
  // To ask for level 50 the founder needs to have reached it himself.
  StaticPlayerPref::SetLastOpenedLevel(60);
  ASSERT_EQ(Wait(Teams().CreateTeamAsync(reds, "", 3, true, 50)), TeamCreateResult::Created);
  auto team = NakamaTeamManager::CurrentUserTeam()->Id;
  // Ben stays behind, so the team still exists when the founder has left and wants to come back.
  Mates().Join("Ben");
  ASSERT_TRUE(Wait(Teams().LeaveTeamAsync()));
  // One level short is refused, while exactly 50 is enough.
  StaticPlayerPref::SetLastOpenedLevel(49);
  EXPECT_EQ(Wait(Teams().TryJoinTeamAsync(team)), TeamJoinResult::Refused);
  StaticPlayerPref::SetLastOpenedLevel(50);
  EXPECT_EQ(Wait(Teams().TryJoinTeamAsync(team)), TeamJoinResult::Joined);
}

TEST_F(TeamsTest, WhatTheServerHasDoneCounts) {
  Mates().Found("Ben", blues, true);
  auto found = Wait(Teams().SearchTeamsCaseInsensitiveAsync(blues))->at(0);
  ForgetfulClient client(Root().Client->Address());
  NakamaTeamManager teams(client, 50, *Root().SessionProvider, *Root().UserRegionService, *Root().LeaderboardManager);
  // The server lets him in, but the manager gets an exception. It still has to report Joined, so
  // it can't take the lost answer for a failure. The same holds for leaving and founding below.
  client.forgets = "/join";
  EXPECT_EQ(Wait(teams.TryJoinTeamAsync(found->Id)), TeamJoinResult::Joined);
  client.forgets = "/GroupLeaving";
  EXPECT_TRUE(Wait(teams.LeaveTeamAsync()));
  client.forgets = "/GroupCreationWithValues";
  EXPECT_EQ(Wait(teams.CreateTeamAsync(reds, "", 3, true, 0)), TeamCreateResult::Created);
  // The price is taken once, although the answer to the founding was lost: 150 - 100 = 50.
  EXPECT_EQ(Coins(), 50);
  // Losing the answer about the team's score must not keep him from leaving or from joining the
  // next team.
  client.forgets = "/GroupUpdateScore";
  EXPECT_TRUE(Wait(teams.LeaveTeamAsync()));
  EXPECT_EQ(Wait(teams.TryJoinTeamAsync(found->Id)), TeamJoinResult::Joined);
}

// Whoever comes brings his stars, and takes them along.
TEST_F(TeamsTest, HaveTheStarsOfTheirMembers) {
  // Searches anew until the score fits, because it may reach the server after the joining or
  // leaving has been reported. The search has to find the team, since its first entry is read
  // unchecked.
  auto hasStars = [&](const std::string& name, int stars) {
    return Until([&] { return Wait(Teams().SearchTeamsCaseInsensitiveAsync(name))->at(0)->Score == stars; });
  };
  // Sends a request to the closed team and writes the mate's record. The stars are the subScore;
  // the score of 10 doesn't enter the team's sum. Returns the id by which the leader accepts or
  // removes the mate.
  auto join = [&](const std::string& name, int stars) {
    Mates().Join(name);
    auto mates = MatesInTeam();
    auto mate = mates.PlayNewcomer(name);
    mate.Call("rpc_write_record", {{"leaderboardId", "ENGLISH"}, {"score", 10}, {"subScore", stars}});
    return mate.Id();
  };
  ASSERT_TRUE(Wait(Root().SessionProvider->UpdateDisplayNameAsync("Ann Lee")));
  // The player's own 50 stars have to be there before he founds, as the new team starts with them.
  ASSERT_TRUE(Wait(Root().LeaderboardManager->SendScoreAsync(20, 50)));
  FoundAndConnect(false);
  EXPECT_TRUE(hasStars(reds, 50));
  auto ben = join("Ben", 7), eve = join("Eve", 8);
  // Stars count from the acceptance on, not from the request: 50 + 7 = 57, then 57 + 8 = 65 with
  // Eve.
  EXPECT_TRUE(Wait(Teams().AcceptJoinRequestAsync(ben)));
  EXPECT_TRUE(hasStars(reds, 57));
  EXPECT_TRUE(Wait(Teams().AcceptJoinRequestAsync(eve)));
  EXPECT_TRUE(hasStars(reds, 65));
  EXPECT_EQ(Wait(Teams().KickMemberAsync(ben)), TeamMemberResult::Done);
  // Ben takes his 7 along: 65 - 7 = 58. When the founder leaves with 50, Eve's 8 remain.
  EXPECT_TRUE(hasStars(reds, 58));
  EXPECT_TRUE(Wait(Teams().LeaveTeamAsync()));
  EXPECT_TRUE(hasStars(reds, 8));
  JoinTeamOf("Ben", true);
  // Ben's 7 and the player's 50, each brought from the team before.
  EXPECT_TRUE(hasStars(bens, 57));
}

// --- leading
TEST_F(TeamsTest, LeadersAnswerEachCandidateOnce) {
  FoundAndConnect(false);
  Mates().Join("Ben");
  Mates().Join("Eve");
  ASSERT_TRUE(Until([] { return Teams().JoinRequests().size() == 2; }));
  // Copies, because the list shrinks as soon as a candidate is answered.
  auto ben = Teams().JoinRequests()[0], eve = Teams().JoinRequests()[1];
  EXPECT_EQ(ben.DisplayName, "Ben");
  // Stays unawaited, so that the second answer to Ben meets one that is still under way.
  auto first = Teams().AcceptJoinRequestAsync(ben.Id);
  EXPECT_FALSE(Wait(Teams().AcceptJoinRequestAsync(ben.Id))) << "while the first is on its way";
  // The condition is checked anew in every round of waiting. Ben may still be listed, but only as
  // somebody who is being answered; listed without that, he could be answered twice.
  EXPECT_TRUE(Until([&] {
    bool isListed = std::ranges::count(Teams().JoinRequests(), ben.Id, &TeamCandidate::Id) > 0;
    EXPECT_TRUE(!isListed || Teams().IsAnswering(ben.Id)) << "he doesn't come back while the list is read";
    return first.IsDone();
  }));
  EXPECT_TRUE(Wait(first));
  EXPECT_TRUE(Wait(Teams().RejectJoinRequestAsync(eve.Id)));
  // Rejecting twice leads to the state that was asked for, so it succeeds. Rejecting Ben, who is a
  // member by now, can't, so it fails.
  EXPECT_TRUE(Wait(Teams().RejectJoinRequestAsync(eve.Id))) << "she is out already";
  EXPECT_FALSE(Wait(Teams().RejectJoinRequestAsync(ben.Id))) << "he is in already";
  EXPECT_TRUE(Until([] { return Teams().JoinRequests().empty(); }));
  EXPECT_EQ(NakamaTeamManager::CurrentUserTeam()->MemberCount, 2);
}

TEST_F(TeamsTest, LeadersReachOnlyWhoIsBelowThem) {
  JoinTeamOf("Ben", true);
  ASSERT_TRUE(Until([] { return Root().SocketMessageHandler->IsConnected(); }));
  Mates().Treat("promote");
  // The player needs to know of his own promotion first, or the ban would be refused for his low
  // rank instead of Eve's high one.
  ASSERT_TRUE(Until([] { return Role() == TeamUserRole::Admin; }));
  auto mates = MatesInTeam();
  auto eve = mates.PlayNewcomer("Eve");
  mates.Join(eve);
  auto promotion = Format("/v2/group/{0}/promote?user_ids={1}", NakamaTeamManager::CurrentUserTeam()->Id, eve.Id());
  // Promotes Eve directly at the server, past the player's manager.
  mates.Play(mates.Members()[0]).Ask("POST", promotion);
  // Both are admins now, and an equal is out of reach.
  EXPECT_EQ(Wait(Teams().BanMemberAsync(eve.Id())), TeamMemberResult::OutOfReach) << "by now she leads, too";
}

TEST_F(TeamsTest, NobodyBecomesASecondLeaderByAccident) {
  FoundAndConnect();
  Mates().Join("Ben");
  // Reads the members anew at each call. If Ben isn't among them, the record is an empty one, with
  // "" as its OwnerId.
  auto ben = [&] {
    auto details = Wait(Teams().GetTeamDetailsAsync());
    for (auto& record : details->MemberRecords)
      if (record.Username == "Ben") return record;
    return TumbixLeaderboardRecord();
  };
  auto id = ben().OwnerId;
  // Both promotions start while Ben is a plain member. If the second one went a step up from
  // wherever he is by then, it would make him a second SuperAdmin.
  auto one = Teams().PromoteMemberAsync(id), other = Teams().PromoteMemberAsync(id);  // from the same row
  EXPECT_EQ(Wait(one), TeamMemberResult::Done);
  EXPECT_EQ(Wait(other), TeamMemberResult::Done);
  // One step up, although both calls report Done.
  EXPECT_EQ(ben().Role, TeamUserRole::Admin);
  EXPECT_EQ(Wait(Teams().DemoteMemberAsync(id)), TeamMemberResult::Done);
  EXPECT_EQ(ben().Role, TeamUserRole::Member);
  EXPECT_EQ(Wait(Teams().BanMemberAsync(id)), TeamMemberResult::Done);
  // Tells the leader that the member is no longer there, unlike OutOfReach, where he is but ranks
  // too high.
  EXPECT_EQ(Wait(Teams().PromoteMemberAsync(id)), TeamMemberResult::Gone);
  EXPECT_EQ(NakamaTeamManager::CurrentUserTeam()->MemberCount, 1);
  Mates().Join("Ben");
  // The ban outlasts his leaving: even in an open team the new attempt doesn't bring him back.
  EXPECT_EQ(ben().OwnerId, "") << "out for good";
}
