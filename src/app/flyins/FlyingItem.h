// One of the things that fly in a flight: where it is, how it looks, and what happens when it lands. The manager says
// when.
#pragma once
#include "app/flyins/InOutPrefs.h"

class FlyingItem {
 public:
  explicit FlyingItem(std::shared_ptr<InOutPrefs> flight);
  ~FlyingItem();  // it counts as in motion until then, however its way ends
  FlyingItem(const FlyingItem&) = delete;

  void Appear();
  void SetOff();  // with its trail

  void BeginDrop();
  void Drop(float part);  // of the time

  void FlyStraight(float seconds);
  bool HasArrived() const { return hasArrived; }  // at the end of a straight path

  bool BeginPath();  // from where it is; false if there is none
  void FollowPath(float part);

  void Land();

  const std::shared_ptr<InOutPrefs> flight;

 private:
  Ref<Object> Make();
  void Fade(float part);
  void MakeBend();
  void MakeWay();
  void PlaySound();
  void PlayTargetAnimation();

  const int index;  // the first is 0
  Ref<Object> object;
  Ref<Picture> picture;  // none: it doesn't fade
  float speed;           // on a straight path
  float spin = 0;        // degrees a frame
  bool hasArrived = false;
  Curve x, y, size;  // along a curved path
};
