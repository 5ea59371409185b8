// What team mates do by themselves, by the game's clock.
#include "TeamWorld.h"

struct TeamMatesTest : TeamWorld {
  // Lets the mates act on their own, which these tests are about. It has to be said again after a
  // Restart.
  TeamMatesTest() { Mates().KeepStill(false); }

  // As in a journey, where no answer takes time.
  void Play(double seconds) {
    // Fifty frames make a second, so Play(30) runs 1,500 of them.
    for (int frame = 0; frame < seconds * 50; ++frame) {
      World::WaitBeside(2);
      world.Frames();
    }
  }
  // Plays three seconds after moving the clock, so that the mates can catch up on what they would
  // have done meanwhile.
  void Pass(TimeSpan span) {
    DeviceClock::Pass(span);
    Play(3);
  }
  // Accepts every result but failure, because a team may take the player at once or leave him with
  // a request to join.
  void JoinTeamOfOthers(const char* name) {
    auto found = *Wait(Teams().SearchTeamsCaseInsensitiveAsync(name));
    ASSERT_EQ(found.size(), 1u);
    ASSERT_NE(Wait(Teams().TryJoinTeamAsync(found[0]->Id)), TeamJoinResult::Failed);
  }
};

TEST_F(TeamMatesTest, AskAndSendAlsoWhileTheGameIsClosed) {
  JoinTeamOfOthers("Acorn Club");
  Play(5);
  EXPECT_GE(Lives().RequestsInTeam().size(), 1u) << "who joins finds a request or two";
  EXPECT_LE(Lives().RequestsInTeam().size(), 2u);

  ASSERT_EQ(Wait(Lives().RequestFreePlayAsync()), FreePlayRequestValidation::IsValid);
  Play(30);
  EXPECT_EQ(Bank(), 1);
  Pass(TimeSpan::Hours(1));
  EXPECT_EQ(Bank(), 3);
  // Calls the clock itself and not Pass above, as that would play on: no frame runs between here
  // and the restart, so the game counts as closed for these two hours.
  DeviceClock::Pass(TimeSpan::Hours(2));
  Restart();
  Mates().KeepStill(false);
  Play(5);
  EXPECT_EQ(Bank(), 5);
  // A whole day adds nothing, since five lives have filled the request.
  Pass(TimeSpan::Days(1));
  EXPECT_EQ(Bank(), 5);
}

TEST_F(TeamMatesTest, NeedLessThanPlayingBrings) {
  JoinTeamOfOthers("Acorn Club");
  int sent = 0;
  // 48 hours at eight a day give the upper limit of 16.
  for (int hour = 0; hour < 48; ++hour) {
    Pass(TimeSpan::Hours(1));
    for (auto request : std::vector(Lives().RequestsInTeam()))  // it changes meanwhile
      if (Wait(Lives().SendFreePlayAsync(request)) == FreePlaySendResult::Sent) ++sent;
  }
  EXPECT_GT(sent, 8);
  EXPECT_LE(sent, 16) << "eight a day";
}

TEST_F(TeamMatesTest, AnswerWithinAMinute) {
  JoinTeamOfOthers("Berry Bunch");
  Play(30);
  Wait(Teams().RefreshCurrentUserTeamAsync());
  EXPECT_EQ(Role(), TeamUserRole::JoinRequest);
  Play(40);
  Wait(Teams().RefreshCurrentUserTeamAsync());
  EXPECT_NE(Role(), TeamUserRole::JoinRequest) << "a few refuse";
}

TEST_F(TeamMatesTest, ComeToATeamThatIsNew) {
  ASSERT_EQ(Found(reds), TeamCreateResult::Created);
  auto count = [] { return NakamaTeamManager::CurrentUserTeam()->MemberCount; };
  Play(10);
  EXPECT_EQ(count(), 1);
  // With the ten seconds before, the team is two minutes old when its first newcomer must be
  // there.
  Play(110);
  EXPECT_EQ(count(), 2);
  Pass(TimeSpan::Days(7));
  EXPECT_EQ(count(), 13);
}
