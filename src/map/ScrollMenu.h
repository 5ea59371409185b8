// The home screen: five pages side by side, of which one is seen. A quick swipe turns to the next, a tab to its own.
// The page in the middle is a window onto the map.
#pragma once
#include "app/popups/HomePage.h"
#include "engine/Interface.h"

class ScrollMenu : public SceneSingleton<ScrollMenu> {
 public:
  int startingPage = MapPage;
  float fastSwipeThresholdTime = 0.3f;      // seconds: a swipe is quicker
  float fastSwipeThresholdDistance = 100;   // pixels: and longer, but shorter than a page
  float decelerationRate = 10;              // parts of the way a second
  std::vector<Ref<Object>> ScrollCanvases;  // the pages, which all lie in one object

  static inline Event<void(int before, int now)> Turned;  // begins to, for pages that come and go

  // Closes the popup that is open first.
  Running LerpToPage(int aPageIndex) { return Run(Turn(aPageIndex)); }
  void NextScreen() { LerpToPage(_currentPage + 1); }
  void PreviousScreen() { LerpToPage(_currentPage - 1); }
  int GetCurrentPageNumber() const { return _currentPage; }
  bool IsInAppPageActive() const { return _currentPage == StorePage; }

 private:
  void OnStart() override;
  void OnUpdate() override;
  void LayOutPages();
  Routine Turn(int page);
  void ShowToo(int from, int to);
  void ShowOnly(int page);
  void Snap();

  void FollowFinger();
  void OnBeginDrag();
  void OnDrag(Vector2 screen);
  void OnEndDrag();
  int GetNearestPage() const;

  Ref<Object> _container;
  std::vector<float> _pagePositions;  // of the container, so that the page is seen
  float pageSize = 0;
  int _currentPage = MapPage;
  int turns = 0;  // so far
  bool _lerp = false, _dragging = false;
  double _timeStamp = 0;  // when the finger came down, and where
  Vector2 touched;
  float _startPosition = 0;
  bool isOverMap = false;  // the finger came down on open ground
};
