/*
 * Passes the events of LifeView to the views that are enabled just now, which write them into
 * their labels and pictures. Views join in OnEnabled and leave in OnDisabled. While
 * _autoUpdateEnabled is false, LifeView's events are dropped but ShowLives still gets through, so
 * a caller can show numbers of its own until it switches back.
 */
#include "liveops/events/LifeViewConnectionController.h"

#include "liveops/events/LifeController.h"

DESCRIBE(LifeViewConnectionController, _autoUpdateEnabled, SetAutoUpdateEnabled)
DESCRIBE(LifeViewUIBase, counter, singleLifeCount, singleLifeImage, unlimitedLifeImage)
DESCRIBE(LifeShopView)
DESCRIBE(LifeBarView, GrayButton, GreenButton)

// --- handing on
void LifeViewConnectionController::OnAwake() {
  LifeView::LifeDurationStringChanged.Add(this, [this](std::string status) {
    if (!_autoUpdateEnabled) return;
    for (auto view : std::vector(viewUIs)) view->LifeUIUpdatedHandler(status);
  });
  LifeView::LifeDataChanged.Add(this, [this](LifeData lives) {
    if (_autoUpdateEnabled) UpdateLifeViewManually(lives);
  });
  RewardSlots::SetLifeAutoUpdate.Add(this, &LifeViewConnectionController::SetAutoUpdateEnabled);
  RewardSlots::ShowLives.Add(this, &LifeViewConnectionController::UpdateLifeViewManually);
}

void LifeViewConnectionController::SetAutoUpdateEnabled(bool isEnabled) {
  // The flag comes first: the lambdas in OnAwake drop what InvokeEvents raises while it is false.
  _autoUpdateEnabled = isEnabled;
  if (isEnabled && LifeView::Instance) LifeView::Instance->InvokeEvents();
}

void LifeViewConnectionController::UpdateLifeViewManually(LifeData lives) {
  // Loops over a copy, since a handler switches objects on and off, and a view among them would
  // change viewUIs in the middle of the loop.
  for (auto view : std::vector(viewUIs)) view->LifeDataChangedHandler(lives);
}

void LifeViewConnectionController::AddUIView(Ref<LifeViewUIBase> view) {
  if (std::ranges::count(viewUIs, view) > 0) return;
  viewUIs.push_back(view);
  if (LifeView::Instance) LifeView::Instance->InvokeEvents();
}

// --- showing
void LifeViewUIBase::OnEnabled() {
  if (auto controller = LifeViewConnectionController::Instance) controller->AddUIView(this);
}
void LifeViewUIBase::OnDisabled() {
  if (auto controller = LifeViewConnectionController::Instance) controller->RemoveUIView(this);
}

void LifeViewUIBase::LifeDataChangedHandler(LifeData lives) {
  unlimitedLifeImage->SetActive(lives.HasUnlimited);
  singleLifeImage->SetActive(!lives.HasUnlimited);
  singleLifeCount->object->SetActive(!lives.HasUnlimited);
  singleLifeCount->Text = Format("{0}", lives.Life);
}

void LifeBarView::LifeDataChangedHandler(LifeData lives) {
  LifeViewUIBase::LifeDataChangedHandler(lives);
  // Asks the controller and not the lives handed in: while a caller shows numbers of its own, the
  // buttons still follow the real state.
  bool canBuy = LifeController::Instance->CanOpenLifeShop();
  GreenButton->SetActive(canBuy);
  GrayButton->SetActive(!canBuy);
}
