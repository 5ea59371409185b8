/*
 * Covers what the player sees between scenes: the loading screen chosen by the way taken, the fade
 * to black, an image that grows and shrinks, and the canvases that belong to a scene. Each part is
 * loaded from a small JSON text, started, and checked at chosen moments of played time. Several
 * tests break off a movement halfway, since scenes can change before it is over.
 */
#include "app/scenes/CanvasManager.h"
#include "app/scenes/ImageScaler.h"
#include "app/scenes/MainMenuFadeOut.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Scenes.h"
#include "engine/Test.h"
#include "engine/Text.h"
#include "foundation/prefs/StaticPlayerPref.h"

struct LoadingScreens : testing::Test {
  TestWorld world;
  // There is one screen for each way, all hidden at first, so the name of the active one tells
  // which was chosen.
  Ref<SceneManagement> manager = world.Load<SceneManagement>(R"({
    "SceneManagement": {
      "MainMenuToGameScene": [{ "loadingObject": "MenuToLevel" }], "GameToGameScene": [{ "loadingObject": "LevelToLevel" }],
      "GameToMapScene": [{ "loadingObject": "LevelToMap" }], "MapToGameScene": [{ "loadingObject": "MapToLevel" }],
      "MapToMapScene": [{ "loadingObject": "MapToMap" }], "NonTutorialGameToGameScene": [{ "loadingObject": "Early" }] },
    "children": [
      { "name": "MenuToLevel", "active": false, "Label": {}, "TweenSequence": { "sequences": [
        { "TweenDatas": [{ "duration": 0.5 }] }, { "TweenDatas": [{ "duration": 0.5 }] }] } },
      { "name": "LevelToLevel", "active": false }, { "name": "LevelToMap", "active": false, "Label": {} },
      { "name": "MapToLevel", "active": false }, { "name": "MapToMap", "active": false },
      { "name": "Early", "active": false } ] })");

  // Names are joined without a gap, so two screens open at once give a text that fits no case.
  std::string Shown() {
    std::string names;
    for (auto& screen : manager->object->Children())
      if (screen->IsActive()) names += screen->Name;
    return names;
  }
};

TEST_F(LoadingScreens, FitTheWay) {
  // A last opened level of up to 5 leads to the early screen on the way to a level, and 6 is the
  // first with the usual one. A mini game gets the usual screen even at 3. Two of the ways have no
  // screen, and closing must work for them too.
  const struct {
    const char *from, *to;
    int lastOpened;
    const char* shown;
  } cases[]{
      {"MainMenu", "LevelCommon", 0, "MenuToLevel"},
      {"MainMenu", "Map0", 30, ""},
      {"LevelCommon", "Map0", 30, "LevelToMap"},
      {"LevelCommon", "LevelCommon", 5, "Early"},
      {"LevelCommon", "LevelCommon", 6, "LevelToLevel"},
      {"Map0", "Map1", 30, "MapToMap"},
      {"Map0", "LevelCommon", 5, "Early"},
      {"Map0", "LevelCommon", 30, "MapToLevel"},
      {"Map0", "MiniGameCommon", 3, "MapToLevel"},
      {"MiniGameCommon", "Map0", 30, "LevelToMap"},
      {"MiniGameCommon", "MiniGameCommon", 30, "LevelToLevel"},
      {"LevelCommon", "MiniGameCommon", 30, ""},
  };
  for (auto& c : cases) {
    // Has to be set before the screens are opened, as the choice depends on it.
    StaticPlayerPref::SetLastOpenedLevel(c.lastOpened);
    manager->Run(manager->OpenLoadingScreens(c.from, c.to));
    EXPECT_EQ(Shown(), c.shown) << c.from << " to " << c.to;
    // The same screens serve all cases, so a text that was switched off in one round would be
    // missing in the next.
    for (auto& text : manager->object->GetAllInChildren<Label>())
      EXPECT_TRUE(text->IsEnabled()) << "also the next time";
    manager->Run(manager->CloseLoading());
    world.Play(1);
    EXPECT_EQ(Shown(), "");
  }
}

TEST_F(LoadingScreens, OpenWithATextBeforeTheNextLevel) {
  auto opening =
      manager->StartOpenLoadingSceneAnimationWithGivenLoadingSceneAndText(manager->MainMenuToGameScene[0], "LEVEL 7");
  // Opening plays only the first of the two sequences of 0.5 s, so it still runs at 0.4 s and is
  // over at 0.7 s. With both it would take a full second.
  world.Play(0.4f);
  EXPECT_TRUE(opening.IsRunning());
  EXPECT_EQ(manager->object->GetInChildren<Label>()->Shown(), "LEVEL 7");
  world.Play(0.3f);
  EXPECT_FALSE(opening.IsRunning());
}

TEST(MainMenuFadeOut, ClearsOnlyWhatIsBlack) {
  TestWorld world;
  auto fade =
      world.Load<MainMenuFadeOut>(R"({ "MainMenuFadeOut": { "FadeOutTime": 1, "FadeOutImage": "." }, "Picture": {} })");
  fade->FadeBlack();
  world.Play(0.5f);
  // The picture is only half black here, so the call does nothing and the fade to black goes on to
  // its end.
  fade->FadeClearIfVisible(Ease::Linear);
  world.Play(1);
  EXPECT_EQ(fade->FadeOutImage->Color, Black) << "it wasn't black yet, and went on";
  fade->FadeClearIfVisible(Ease::Linear);
  world.Play(0.5f);
  // The second call finds full black and clears it in 1 s, so half is left after 0.5 s. Once it is
  // clear the picture is switched off.
  EXPECT_NEAR(fade->FadeOutImage->Color.a, 0.5f, 0.05f);
  world.Play(0.6f);
  EXPECT_FALSE(fade->FadeOutImage->IsEnabled());
}

TEST(ImageScaler, GrowsAndShrinks) {
  TestWorld world;
  auto scaler = world.Load<ImageScaler>(R"({ "scale": [0, 0], "ImageScaler": { "image": ".",
    "curve": { "Keys": [{ "out": 1 }, { "time": 1, "value": 1, "in": 1 }] } } })");
  // The image has no size yet, so there is nothing to shrink and nothing to wait for.
  scaler->ScaleReverseIfVisible(1, 0);
  EXPECT_FALSE(scaler->WaitForScaling().IsRunning());
  scaler->Scale(0.5f, 0.25f);
  world.Play(0.5f);
  // The growth takes 0.5 s after a delay of 0.25 s. At 0.5 s half of it is done, and the curve is
  // a straight line.
  EXPECT_NEAR(scaler->image->LocalScale().x, 0.5f, 0.1f);
  world.Play(0.5f);
  EXPECT_EQ(scaler->image->LocalScale(), (Vector2{1, 1}));
  scaler->ScaleReverseIfVisible(0.5f, 0);
  world.Play(0.6f);
  EXPECT_EQ(scaler->image->LocalScale(), Vector2());
  scaler->image->SetLocalScale({0.015f, 0.015f});
  scaler->ResetScale();
  EXPECT_EQ(scaler->image->LocalScale(), Vector2());
  // After 0.1 s the growth is still in its delay and the image has no size. Shrinking must call
  // off the waiting growth all the same, or the image would appear afterwards.
  scaler->Scale(0.5f, 0.25f);
  world.Play(0.1f);
  scaler->ScaleReverseIfVisible(0.5f, 0);
  world.Play(1);
  EXPECT_EQ(scaler->image->LocalScale(), Vector2()) << "it was to go before it had come";
}

TEST(CanvasManager, ShowsWhatBelongsToTheScene) {
  TestWorld world;
  auto canvases = world.Load<CanvasManager>(R"({
    "CanvasManager": { "UICamera": "Camera", "CanvasToSceneList": [
      {}, { "CanvasRef": "Bars", "ScenesToBeActivated": ["Map", "Level"] }] },
    "children": [{ "name": "Camera", "Camera": {} }, { "name": "Bars", "Canvas": {} }] })");
  auto bars = canvases->object->Child("Bars");
  for (auto type : {SceneType::MainMenu, SceneType::Map, SceneType::Level, SceneType::MiniGame}) {
    // The first entry of the list names no canvas. It is reported in the log and must not keep the
    // second from being switched.
    SceneManagement::SceneLoaded.Raise(type);
    EXPECT_EQ(bars->IsActive(), type == SceneType::Map || type == SceneType::Level);
  }
  // The canvas has no camera in the JSON, so the manager must have given it its own.
  EXPECT_EQ(bars->Get<Canvas>()->Camera, canvases->UICamera);
  EXPECT_NE(world.Log().find("Can't find canvas"), std::string::npos);
}
