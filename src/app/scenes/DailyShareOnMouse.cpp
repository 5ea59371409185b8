// The pressed look of a button in the world. Nothing uses it today.
#include "engine/Interface.h"

class DailyShareOnMouse : public Component {
  void OnEnabled() override {
    auto button = Get<Touchable>();
    button->Pressed.Add(this, [this] { ShowPressed(true); });
    button->Released.Add(this, [this] { ShowPressed(false); });
  }
  void ShowPressed(bool isPressed) {
    if (buttonBackGrounds.size() > 1) buttonBackGrounds[1]->SetActive(isPressed);
  }

 public:
  std::vector<Ref<Object>> buttonBackGrounds;  // the second is the pressed look
};
DESCRIBE(DailyShareOnMouse, buttonBackGrounds)
