/*
 * Slides one container sideways to bring a page of the home screen into view. OnStart lays the
 * pages out; Turn then chooses the current page and sets _lerp, and Snap glides there frame by
 * frame and hides the others. A drag comes from a page's Touchable or, over the map, from
 * FollowFinger, and ends in LerpToPage. Beginning one stops the glide.
 */
#include "map/ScrollMenu.h"

#include "app/buttons/LevelSlots.h"
#include "app/popups/PopupEnums.h"
#include "app/popups/SettingsCanvas.h"
#include "app/popups/WindowManager.h"
#include "engine/Input.h"
#include "map/MapMainBar.h"

DESCRIBE(ScrollMenu, startingPage, fastSwipeThresholdTime, fastSwipeThresholdDistance, decelerationRate, ScrollCanvases,
         _currentPage, _lerp, _dragging, LerpToPage, NextScreen, PreviousScreen, GetCurrentPageNumber,
         IsInAppPageActive)

static auto turn = LevelSlots::LerpToPage.Always([](int page) {
  if (auto pager = ScrollMenu::Instance) pager->LerpToPage(page);
});

// --- the pages
void ScrollMenu::OnStart() {
  if (ScrollCanvases.empty()) return;
  LayOutPages();
  _currentPage = std::clamp(startingPage, 0, int(ScrollCanvases.size()) - 1);
  _container->SetLocalPosition({_pagePositions[_currentPage], 0});
  ShowOnly(_currentPage);
  if (auto windows = WindowManager::Instance) windows->ScrollRectCanvasIndex = _currentPage;
  for (auto& page : ScrollCanvases)
    if (auto cover = page->Get<Touchable>()) {
      cover->DragBegan.Add(this, [this](Vector2) { OnBeginDrag(); });
      cover->Dragged.Add(this, &ScrollMenu::OnDrag);
      cover->DragEnded.Add(this, [this](Vector2) { OnEndDrag(); });
    }
}

void ScrollMenu::LayOutPages() {
  _container = ScrollCanvases[0]->Parent();
  pageSize = std::floor(_container->Get<Frame>()->Area().Size().x);
  int count = int(ScrollCanvases.size());
  for (int i = 0; i < count; ++i) {
    // Five pages 1000 wide give 2000, 1000, 0, -1000 and -2000. Each page lies at the opposite
    // offset, so the container's position brings it to the middle. The values fall from first to
    // last, which OnDrag needs for its limits.
    _pagePositions.push_back(float(count / 2 - i) * pageSize);
    ScrollCanvases[i]->Get<Frame>()->Offset.x = -_pagePositions[i];
  }
}

// The ends may lie outside the list, as -1 does when a drag begins on the first page: only pages
// that exist are touched.
void ScrollMenu::ShowToo(int from, int to) {  // in either order
  for (int i = 0; i < int(ScrollCanvases.size()); ++i)
    if (i >= std::min(from, to) && i <= std::max(from, to)) ScrollCanvases[i]->SetActive(true);
}
void ScrollMenu::ShowOnly(int page) {
  for (int i = 0; i < int(ScrollCanvases.size()); ++i) ScrollCanvases[i]->SetActive(i == page);
}

// --- turning
Routine ScrollMenu::Turn(int page) {
  // A ticket for the wait below. If turn 6 begins while turn 5 waits for the popup to close, turn
  // 5 finds the count changed and gives up.
  int turn = ++turns;
  auto windows = WindowManager::Instance;
  if (windows && windows->activeWindow && windows->activeWindow->IsActiveInTree()) {
    windows->CloseWindow(windows->activeWindow);
    co_await Seconds(0.4f);
    if (turn != turns) co_return;  // the player has chosen another one meanwhile
  }
  page = std::clamp(page, 0, int(_pagePositions.size()) - 1);
  int before = std::exchange(_currentPage, page);
  // The pages between the two pass by during the glide, so they have to be active as well. Snap
  // hides them at the end.
  ShowToo(before, page);
  if (windows) windows->ScrollRectCanvasIndex = page;
  if (auto settings = ScrollCanvases[page]->GetInChildren<SettingsCanvas>()) settings->SettingCanvas();
  if (auto bar = MapMainBar::Instance) bar->MapMainBarControl(before, page);
  Turned.Raise(before, page);
  if (windows && page == MapPage) windows->HideBackgrounds();
  _lerp = true;
  if (windows && windows->GetNextWindow())
    windows->OpenWindow(windows->GetNextWindow(), WindowOpenOrders::NormalPriority);
}

void ScrollMenu::OnUpdate() {
  FollowFinger();
  if (_lerp) Snap();
}

void ScrollMenu::Snap() {
  float at = _container->LocalPosition().x, target = _pagePositions[_currentPage];
  // At 10 a second, a frame of 0.02 seconds goes a fifth of the way that is left. The limit of 1
  // keeps a frame longer than 0.1 seconds from overshooting.
  at += (target - at) * std::min(decelerationRate * Time::Delta(), 1.0f);
  // A share of the rest may never quite reach the target, so the last half pixel is jumped.
  if (std::abs(target - at) < 0.5f) {
    at = target;
    _lerp = false;
    ShowOnly(_currentPage);
  }
  _container->SetLocalPosition({at, 0});
}

// --- fingers. Pages hand on what drags them; the map takes its touches by itself, so it is watched from here.
static bool IsSideways(Vector2 way) { return std::abs(way.x) > 20 && std::abs(way.x) > 2 * std::abs(way.y); }

void ScrollMenu::FollowFinger() {
  auto windows = WindowManager::Instance;
  // Noted for presses on pages too: OnDrag and OnEndDrag measure from this place and time, whoever
  // reports the drag.
  if (Pointer::WasPressed()) {
    _timeStamp = Time::Real();
    touched = Pointer::Position();
    bool isPopupOpen = windows && windows->activeWindow;
    isOverMap = !isPopupOpen && !Pointer::IsOverInterface();
  }
  if (!isOverMap) return;
  bool isAlone = Pointer::Touches().size() == 1;
  // 30 across and 10 down begins a drag, 30 across and 20 down doesn't. A second finger keeps one
  // from beginning but doesn't stop one under way.
  if (!_dragging && isAlone && Pointer::IsDown() && IsSideways(Pointer::Position() - touched)) OnBeginDrag();
  if (_dragging) OnDrag(Pointer::Position());
  if (Pointer::IsDown()) return;
  isOverMap = false;
  if (_dragging) OnEndDrag();
}

void ScrollMenu::OnBeginDrag() {
  _lerp = false;
  _dragging = true;
  _startPosition = _container->LocalPosition().x;
  ShowToo(_currentPage - 1, _currentPage + 1);
}

void ScrollMenu::OnDrag(Vector2 screen) {
  float last = pageSize * 0.1f;  // so far beyond the outer pages
  float at = _startPosition + screen.x - touched.x;
  // With five pages 1000 wide, the container stays between -2100 and 2100.
  _container->SetLocalPosition({std::clamp(at, _pagePositions.back() - last, _pagePositions.front() + last), 0});
}

void ScrollMenu::OnEndDrag() {
  _dragging = false;
  float moved = _startPosition - _container->LocalPosition().x;
  static constexpr double rounding = 0.001;  // frames don't add up exactly
  bool isFast = Time::Real() - _timeStamp < fastSwipeThresholdTime - rounding;
  // A finger that goes 150 to the left in 0.2 seconds gives moved = 150 and turns to the next
  // page. In 0.5 seconds it is no swipe, and the nearest page is taken, here the same one.
  if (isFast && std::abs(moved) > fastSwipeThresholdDistance && std::abs(moved) < pageSize)
    LerpToPage(_currentPage + (moved > 0 ? 1 : -1));
  else LerpToPage(GetNearestPage());
}

int ScrollMenu::GetNearestPage() const {
  float at = _container->LocalPosition().x;
  auto nearer = [at](float a, float b) { return std::abs(a - at) < std::abs(b - at); };
  return int(std::ranges::min_element(_pagePositions, nearer) - _pagePositions.begin());
}
