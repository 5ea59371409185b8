// Prepares a review after a win that asks for one. Showing it is up to others.
#include "engine/Component.h"
#include "level/endings/InGameReview.h"
#include "platform/updates/AppUpdates.h"

class InGameReviewManager : public LastingSingleton<InGameReviewManager> {
 public:
  Task<> CreateReview() {
    try {
      co_await AppReviews::Instance->Prepare();
      // Only reached when Prepare hasn't thrown, so a failed preparation leaves nothing to open.
      isPrepared = true;
    } catch (const std::exception& error) {
      Log::Warning("There is no review: {0}", error.what());
    }
  }
  Task<> OpenReview() {
    // Reads and clears the flag before anything is awaited: a second call, even while the first is
    // still showing, ends here until CreateReview has succeeded again. A review that couldn't be
    // shown is used up too.
    if (!std::exchange(isPrepared, false)) co_return;
    try {
      co_await AppReviews::Instance->Show();
    } catch (const std::exception& error) {
      Log::Warning("The review can't be shown: {0}", error.what());
    }
  }

 private:
  void OnAwake() override {
    InGameReview::CreateReview.Add(this, [this] { CreateReview().Forget(); });
  }
  bool isPrepared = false;
};
DESCRIBE(InGameReviewManager, isPrepared, CreateReview, OpenReview)
