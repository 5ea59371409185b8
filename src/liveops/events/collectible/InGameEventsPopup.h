// What players see of a collectible event: its window, its button beside the road, and "+1" where a ball counts.
#pragma once
#include "app/goods/GiftLabels.h"
#include "foundation/time/AbstractTimer.h"
#include "liveops/events/collectible/EventContent.h"
#include "map/RoadButtons.h"

class EventData;

class InGameEventsView : public AbstractTimer {  // of the time that is left
 public:
  virtual void Show(const std::string& key, const EventContent& content);
  const std::string& Key() const { return key; }

 protected:
  const EventData* Event() const;  // none when it is over
  EventContent content;

 private:
  TimeSpan RemainingTime() const override;
  std::string key;
};

class InGameEventsPopup : public InGameEventsView {
 public:
  std::string Claimed;  // the gifts that it shows as long as they are owed, by the name that Goods have for them

 private:
  void OnEnabled() override;
  void ShowMilestones(const EventData& event);

  Ref<Label> header, description, progressText, buttonText;
  Ref<Picture> progressBar;
  std::vector<Ref<Picture>> pictures;  // of what counts
  Ref<Object> stage, gifts;            // one or the other
  std::vector<Ref<ImageLabel>> giftTransforms;
  Ref<Object> milestones;  // lie along the bar
  Template milestone;
};

class InGameEventsMapButton : public InGameEventsView, public IRoadFeature {
 public:
  bool IsBesideRoad() const override;
  void Show(const std::string& key, const EventContent& content) override;

 private:
  Ref<Picture> icon;
};

void ShowPlusOne(const Template& prefab, Sprite picture, Vector2 inWorld);
