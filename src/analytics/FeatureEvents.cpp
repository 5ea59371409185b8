// What is reported around the levels.
#include "analytics/EventManager.h"
#include "analytics/LevelAnalytics.h"
#include "app/scenes/SceneSlots.h"
#include "engine/Log.h"
#include "engine/Time.h"

using Events = EventManager;

// --- scenes
static auto screen = SceneSlots::ScreenChanged.Always([](std::string name) {
  // The class is the same for each screen, so only the name tells them apart.
  Events::SendEvent("screen_view", {{"screen_name", name}, {"screen_class", "DefaultClass"}});
});
static auto firstWait = SceneSlots::MainMenuLeft.Always([] {
  // The level is part of the event's name: at level 12 it is "MainMenuWaitTime12Complete". The
  // wait is simply the game clock's reading when the menu is left, not a difference between two
  // times.
  Events::SendEvent(Format("MainMenuWaitTime{0}Complete", Events::CurrentLevel()), {}, {}, {{"WaitTime", Time::Now()}});
});

// --- the daily event
static constexpr Stored<int> eventStartLevel{"eventStartLevel"};  // in which the step began; 0 between two

static auto stepStarted =
    LevelAnalytics::DailyEventStepStarted.Always([](int level, std::string type, int step, int target) {
      // Stored, not just held in memory, because a step can begin in one session and be completed
      // in a later one.
      eventStartLevel = level;
      Events::SendEvent("Events", {{"ParameterName", type}, {"EventStatus", "Start"}},
                        Events::DefaultParametersIntStringCopy(
                            {{"ParameterEventStage", step}, {"ParameterEventTargetAmount", target}}));
    });
static auto stepCompleted = LevelAnalytics::DailyEventStepCompleted.Always([](std::string type, int step) {
  // A step begun at 40 and completed when the current level is 43 took 3 levels. This has to be
  // worked out before the next line clears the start.
  int levels = Events::CurrentLevel() - eventStartLevel;
  eventStartLevel = 0;
  Events::SendEvent("Events", {{"ParameterName", type}, {"EventStatus", "Complete"}},
                    Events::DefaultParametersIntStringCopy(
                        {{"ParameterEventStage", step}, {"ParameterEventCompletedLevelAmount", levels}}));
});

// --- gifts
static auto welcomeBack = LevelAnalytics::WelcomeBackGiftClaimed.Always([](GiftAmount gift, int daysAway) {
  // The gift's type goes out as text and its amount as a number, so they need two parameters; the
  // days away are added to the usual defaults.
  Events::SendEvent("WelcomeBackGift", {{"ParameterGift", NameOf(gift.type)}},
                    Events::DefaultParametersIntStringCopy(
                        {{"ParameterGiftAmount", gift.amount}, {"ParameterLastSessionPeriod", daysAway}}));
});
static auto update =
    LevelAnalytics::UpdateGiftClaimed.Always([](GiftAmount gift, std::string before, std::string version) {
      Events::SendEvent("UpdateGift",
                        {{"ParameterPreviousVersionName", before},
                         {"ParameterUpdatedVersionName", version},
                         {"ParameterGift", NameOf(gift.type)}},
                        Events::DefaultParametersIntStringCopy({{"ParameterGiftAmount", gift.amount}}));
    });

// --- the question whether notifications may come
static auto permission = LevelAnalytics::NotificationPermissionAnswered.Always([](int askedCount, bool isYes) {
  // Here "level" carries how often the player has been asked, not the level they are at. That is
  // why the default parameters aren't used, which would add a second "level"; only the kind of
  // level is taken over by hand.
  Events::SendEvent(isYes ? "Notification_Opt_In" : "Notification_Opt_Out", {},
                    {{"level", askedCount}, {Events::ParameterLevelName, Events::IsChampionParameter()}});
});

// --- players among themselves
void Events::TeamCreated(std::string teamId, int cost) {
  // Every created team is reported under the shared event name "TeamDynamics", and "teamcreate"
  // says what happened. The cost travels as "defaultValue".
  SendEvent("TeamDynamics", {{"TeamId", teamId}, {"ParameterName", "teamcreate"}},
            DefaultParametersIntStringCopy({{"defaultValue", cost}}));
}
void Events::UserReportCompleted(std::string completeStatus) {
  SendEvent("UserReport", {{"ReportStatus", completeStatus}}, DefaultParametersIntStringCopy());
}
