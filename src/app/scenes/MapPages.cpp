// The pages of the map: turning them, and keeping one while a level is played over it.
#include <charconv>

#include "app/scenes/SceneManagement.h"
#include "app/scenes/SceneSlots.h"
#include "engine/Interface.h"
#include "engine/Scenes.h"
#include "foundation/common/InternetConnectionListener.h"
#include "foundation/remote/EditorClassInitializer.h"

// Searches depth first, beginning with `top` itself, and returns the first match. An empty `top`
// comes straight back, so callers can pass a scene that may not be there.
static Ref<Object> FindBelow(Ref<Object> top, std::string_view name) {
  if (!top || top->Name == name) return top;
  for (auto& child : top->Children())
    if (auto found = FindBelow(child, name)) return found;
  return {};
}

// --- what is hidden while a level is played
bool SceneManagement::CheckMapObjects() {
  if (mapObjects.empty()) {
    Log::Info("map object counts 0");
    return false;
  }
  // One part that is gone or leaving spoils the whole list: it belongs to a map that is being
  // replaced.
  for (auto& part : mapObjects)
    if (!part || part->IsLeaving()) {
      Log::Info("some objects in map objects are null");
      mapObjects.clear();
      // Has to leave at once, since clearing the list has ended the loop's claim to its elements.
      return false;
    }
  return true;
}

void SceneManagement::SetMapObjects() {
  if (CheckMapObjects()) return;
  // The list is empty at this point, because CheckMapObjects has cleared whatever was stale, so no
  // part gets in twice.
  for (auto* name : {"Map Camera", "HarvestManager", "EventSystem", "MapContent", "PlayerIcon"})
    if (auto part = FindBelow(Scenes::Active(), name)) mapObjects.push_back(part);
  mapCamera = FindBelow(Scenes::Active(), "Map Camera");
}

// --- the buttons to other pages: their second child is what can be seen and pressed
static void ShowButton(Ref<Object> button, bool isShown) {
  if (button && button->ChildCount() > 1) button->Child(1)->SetActive(isShown);
}

void SceneManagement::PrepareMapNavigationButtons(Ref<Object> scene) {
  auto content = FindBelow(scene, "MapContent");
  MapChangeDownButton = content ? content->Child("PreviousMap") : nullptr;
  MapChangeUpButton = content ? content->Child("NextMap") : nullptr;
  AllowMapNavigation(true);

  auto& name = scene->Name;
  auto number = name.find_first_of("0123456789");
  // Reads the first number in the name: "Map12" gives 12. A name without digits leaves the page as
  // it was.
  if (number != name.npos) std::from_chars(&name[number], name.data() + name.size(), CurrentMapSceneIndex);
  CurrentMapSceneName = name;
  auto hasPage = [this](int page) {
    return std::ranges::count(AllScenesNamesInBuild, "Map" + std::to_string(page)) > 0;
  };
  // With 20 levels a page, the button up from page 2 needs a released level above 3 * 20 = 60,
  // that is 61 or more. The scene of that page must be in the build as well.
  bool isNextReleased = GetLatestReleasedLevel() > (CurrentMapSceneIndex + 1) * EditorClassInitializer::LevelsPerMap;
  ShowButton(MapChangeUpButton, isNextReleased && hasPage(CurrentMapSceneIndex + 1));
  ShowButton(MapChangeDownButton, hasPage(CurrentMapSceneIndex - 1));
}

// Only stops the touches; whether a button is seen is up to ShowButton.
void SceneManagement::AllowMapNavigation(bool isAllowed) {
  for (auto& button : {MapChangeUpButton, MapChangeDownButton})
    if (button)
      for (auto& touchable : button->GetAllInChildren<Touchable>()) touchable->IsUsable = isAllowed;
}

// --- turning pages
Running SceneManagement::ChangeMapToUp(bool toLastOpenedLevel) {
  // The flag goes along by reference, so that CanChangeMap can set the one for this direction.
  return ChangeMap(toLastOpenedLevel ? MaxMapSceneIndex : CurrentMapSceneIndex + 1, isMovedFromLowerToUpper);
}
Running SceneManagement::ChangeMapToDown(bool toLastOpenedLevel) {
  // Page 0 is the lowest.
  if (CurrentMapSceneIndex < 1) return {};
  return ChangeMap(toLastOpenedLevel ? MaxMapSceneIndex : CurrentMapSceneIndex - 1, isMovedFromUpperToLower);
}
Running SceneManagement::ChangeMap(int page, bool& moved) {
  return CanChangeMap(page, moved) ? Run(TurnPage()) : Running();
}

// Only sets the page and its name, and drops any move that was planned; loading it is left to the
// caller, for example through ReloadMap.
void SceneManagement::ChooseLastOpenedPage() {
  CurrentMapSceneIndex = MaxMapSceneIndex = GetLastOpenedMapPage();
  CurrentMapSceneName = "Map" + std::to_string(CurrentMapSceneIndex);
  isGonnaMoveOutToNewMap = isGonnaMoveInToNewMap = false;
  ResetMapMoveVariables();
}

// More than a question: if the answer is yes, the buttons are locked and the new page and name are
// already set for TurnPage. If it is no, these stay as they were.
bool SceneManagement::CanChangeMap(int page, bool& moved) {
  auto name = "Map" + std::to_string(page);
  if (!Scenes::Exists(name)) return false;
  // If nobody answers the question, the page counts as present.
  bool isOnDevice = SceneSlots::IsMapPageOnDevice.IsEmpty() || SceneSlots::IsMapPageOnDevice.Ask(page);
  if (!InternetConnectionListener::IsOnline() && !isOnDevice) {
    DisplayNoInternetPopup();
    AllowMapNavigation(true);
    return false;
  }
  AllowMapNavigation(false);
  CurrentMapSceneIndex = page;
  CurrentMapSceneName = name;
  // Clears the flags of both directions, `moved` among them, so it has to come before that one is
  // set.
  ResetMapMoveVariables();
  moved = true;
  return true;
}

Routine SceneManagement::TurnPage() {
  co_await Seconds(0.3f);
  // The name is read after the pause, so a page chosen in the meantime is the one that loads.
  SceneChange change(CurrentMapSceneName);
  change.openLoadingScreen = change.mapChange = true;
  co_await LoadScene(change);
}

void SceneManagement::ResetMapMoveVariables() { isMovedFromLowerToUpper = isMovedFromUpperToLower = false; }
