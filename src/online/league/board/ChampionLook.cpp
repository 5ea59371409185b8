// Any window in the league's purple and gold.
#include "engine/Text.h"

class ChampionLook : public Component {
  void OnAwake() override {
    for (auto [part, sprite] : {std::pair("Panel", "ui_panel_league"), std::pair("Canopy", "ui_canopy_league"),
                                std::pair("Sign", "ui_sign_league")})
      object->Child(part)->Get<Picture>()->Sprite = Sprite(sprite);
    object->Child("Title")->Get<Label>()->Outline = Color::FromText("#2C0A66");
  }
};
DESCRIBE(ChampionLook)
