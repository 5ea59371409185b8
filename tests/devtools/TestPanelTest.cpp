// Every button of the testers' panel works, on the map and in a level: with fields that are empty, hold a number, or
// something else. What a tool can't do is at most a warning.
#include "engine/Test.h"

#include "devtools/panel/TestManager.h"
#include "engine/Inspect.h"
#include "engine/Scenes.h"
#include "engine/data/Description.h"
#include "engine/scenario/Scenario.h"

// The first text of the pair goes into each field before a press, the second is a scenario line
// that is run once the map is there.
struct TestPanel : testing::TestWithParam<std::pair<const char*, const char*>> {
  Scenario scenario{"StartUp"};

  void Open() {
    // The given lines prepare password, tester's buttons and level, so they stand before the
    // start. The line of the pair comes after PLAY is seen, so the game has started with a
    // connection even where that line takes it away.
    for (auto* line : {"given TestAccess.passwordTest harvest", "given call TestAccess.Remember",
                       "given pref testButtons 1", "given level 25", "start", "until scene Map0 within 12",
                       "until text PLAY within 12", "wait 0.6", GetParam().second, "wait 2"})
      scenario.Do(line);
  }

  // What ends the game has a test of its own, and no level can be played with physics steps of 5 s.
  static bool IsLeftOut(const Button& button) {
    return button.object->Name == "Clear all" || button.object->Parent()->Name == "Step";
  }
  // Gathered before the first press, because a press can change what the tab shows. The list may
  // therefore hold buttons that are gone when their turn comes.
  static std::vector<Ref<Button>> Buttons(Ref<Object> tab) {
    std::vector<Ref<Button>> buttons;
    for (auto& button : tab->GetAllInChildren<Button>())
      if (button->IsLive() && !IsLeftOut(*button)) buttons.push_back(button);
    return buttons;
  }

  // Fills the fields anew for each button, since the tool before may have written into them. A
  // problem while the scenario goes on is noted under the names of tab and button, and the next
  // button still gets its turn.
  void Press(Ref<Button> button, Ref<Object> tab) {
    SCOPED_TRACE(tab->Name + ": " + button->object->Parent()->Name + "/" + button->object->Name);
    for (auto& field : tab->GetAllInChildren<TextField>()) field->Set(GetParam().first);
    button->Click();
    try {
      scenario.Do("wait 0.05");
      // Some tools ask back with a list. Its last button is pressed, so that the list is answered
      // before the next tool.
      if (auto choices = Scenes::Find("Choices")) choices->GetAllInChildren<Button>().back()->Click();
      scenario.Do("wait 0.2");
    } catch (const std::exception& problem) {
      ADD_FAILURE() << problem.what();
    }
  }
};

struct TestPanelInspector : testing::Test {
  Scenario scenario{"StartUp"};
  TestPanelInspector() {
    for (auto* line : {"given level 25", "start", "until scene Map0 within 12"}) scenario.Do(line);
  }
};

TEST_P(TestPanel, AllButtonsWork) {
  Open();
  int pressed = 0;
  for (std::size_t tab = 0; tab < TestManager::Instance->genericObject.size(); ++tab) {
    auto& panel = *TestManager::Instance;
    panel.Show();
    // genericObject and sectionObject belong together by index: the entry that opens a tab and the
    // section that it shows.
    panel.Generics(panel.genericObject[tab]);
    auto shown = panel.sectionObject[tab];
    scenario.Do("wait 0.1");
    for (auto& button : Buttons(shown)) {
      // Shown again before each press, as the tool before may have closed the panel.
      panel.Show();
      if (!button) continue;
      Press(button, shown);
      ++pressed;
    }
  }
  // Without a lower bound the test would also pass if no button were found.
  EXPECT_GE(pressed, 90);
}
TEST_F(TestPanelInspector, ListsWhateverIsDescribed) {
  int classes = 0;
  for (auto* type : AllTypes()) {
    auto& name = InfoOf(*type->info).name;
    // Types that can't be found by their name can't be inspected by it either, so they don't
    // count.
    if (!FindType(name)) continue;
    SCOPED_TRACE(name);
    EXPECT_NO_THROW(Inspect(name));
    ++classes;
  }
  EXPECT_GT(classes, 500);
  EXPECT_FALSE(Inspect("PlayerIcon").operations.empty());
  scenario.Do("wait 0.1");
}
// Four kinds of input with a connection, and the number once more without one.
INSTANTIATE_TEST_SUITE_P(Written, TestPanel,
                         testing::Values(std::pair("", ""), std::pair("5", ""), std::pair("-1", ""), std::pair("x", ""),
                                         std::pair("5", "set LocalConnectivity.IsOffline true")));
