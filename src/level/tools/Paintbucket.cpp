// Paints the coloured balls around one in its colour.
#include "app/audio/AudioManager.h"
#include "classic/BallKinds.h"
#include "classic/PrefabReferencesManager.h"
#include "engine/View.h"
#include "level/balls/BallLook.h"
#include "level/balls/ShowBriefly.h"
#include "level/tools/Tool.h"

class Paintbucket : public Tool {
  static constexpr float untilPouring = 0.4f, untilLanding = 1.6f, untilDry = 1.42f;

  // Position and colour are read before the first wait, since the ball can go meanwhile, and it
  // isn't touched afterwards. The paint lands after 0.4 + 1.6 = 2 seconds, and the whole use takes
  // 3.42.
  Routine Use(Ref<BallBase> ball) override {
    Vector2 position = ball->object->Position();
    std::string colour = ball->SubType;
    ToolAnimation bucket(Animation, position);
    if (auto drop = bucket.Part("Drop")) drop->Get<Picture>()->Sprite = Drops[colour];
    co_await Seconds(untilPouring);
    AudioManager::Instance->PlaySoundOneShot(GameAudioNames::ColorBallSound);
    co_await Seconds(untilLanding);
    // From here on the bucket counts as spent, even if the routine is stopped while the splash
    // dries.
    HasWorked = true;
    Paint(position, colour);
    ShowBriefly(SplashOf(colour), position);
    co_await Seconds(untilDry);
  }

  void Paint(Vector2 position, const std::string& colour) const {
    for (auto& collider : Physics::Circle(position, ColorballRadius, {"Ball"})) {
      auto ball = BallOf(collider);
      // Each ball is judged by its own type, whatever the chosen one was.
      if (!ball || ball->isDestroyed || !AffectedTypes.ShouldAccept(ball->MainType)) continue;
      ball->ChangeToType(colour);
      if (auto look = ball->object->GetInChildren<BallLook>()) look->SpringBack(1.25f);
    }
  }

  static Template SplashOf(const std::string& colour) {
    auto effects = PrefabReferencesManager::Instance;
    // The list of splashes begins with the type of value 1, so value 3 takes splashes[2]. An
    // unknown colour counts as Blank, and an index outside the list gives an empty template.
    int index = int(ValueOf<NormalBallType>(colour).value_or(NormalBallType::Blank)) - 1;
    if (!effects || index < 0) return {};
    auto& splashes = effects->ColorBallCorBoosterExplosionParticlePrefab;
    return index < int(splashes.size()) ? splashes[std::size_t(index)] : Template();
  }

 public:
  Paintbucket() : Tool(Boosters::Paintbucket) {}
  float ColorballRadius = 0;              // metres: all that it touches is painted
  OrderedMap<std::string, Sprite> Drops;  // by colour
};
DESCRIBE(Paintbucket, ColorballRadius, Drops)
