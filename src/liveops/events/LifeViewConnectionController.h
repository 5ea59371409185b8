// Hands what changes in the lives to all that show them. While lives fly in, it holds that back and shows how many have
// landed.
#pragma once
#include "engine/Text.h"
#include "liveops/events/LifeView.h"

class LifeViewUIBase;

class LifeViewConnectionController : public SceneSingleton<LifeViewConnectionController> {
 public:
  void SetAutoUpdateEnabled(bool isEnabled);
  void UpdateLifeViewManually(LifeData lives);
  void AddUIView(Ref<LifeViewUIBase> view);  // and shows it how things are
  void RemoveUIView(Ref<LifeViewUIBase> view) { std::erase(viewUIs, view); }

 private:
  void OnAwake() override;
  std::vector<Ref<LifeViewUIBase>> viewUIs;
  bool _autoUpdateEnabled = true;
};

// Shows the lives somewhere.
class LifeViewUIBase : public Component {
 public:
  Ref<Label> counter, singleLifeCount;  // when the next comes, and how many there are
  Ref<Object> singleLifeImage, unlimitedLifeImage;
  void LifeUIUpdatedHandler(std::string status) { counter->Text = std::move(status); }
  virtual void LifeDataChangedHandler(LifeData lives);

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
};

class LifeShopView : public LifeViewUIBase {};

// In the bar above the map. It leads to the life shop while lives are missing.
class LifeBarView : public LifeViewUIBase {
 public:
  Ref<Object> GrayButton, GreenButton;
  void LifeDataChangedHandler(LifeData lives) override;
};
