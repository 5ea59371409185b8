// The first scene of all: it only brings the main menu, where everything that lasts is made.
#include "engine/Component.h"
#include "engine/Scenes.h"

class StartUp : public Component {
  void OnStart() override { Run(OpenMainMenu()); }
  Routine OpenMainMenu() {
    co_await Seconds(0.1f);
    Scenes::Load("MainMenu").Forget();
  }
};
DESCRIBE(StartUp)
