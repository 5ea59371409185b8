// What can be shown as out of reach: grey, and nothing happens to it.
#pragma once

class IBallInteractable {
 public:
  virtual ~IBallInteractable() = default;
  virtual void SetIsInteractable(bool isInteractable) = 0;
};
