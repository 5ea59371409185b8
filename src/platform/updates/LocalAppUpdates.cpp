/*
 * Plays the store's updates and its reviews. Both wait for Answer and then count what was asked
 * for; nothing is installed or shown.
 */
#include "platform/StandIn.h"
#include "platform/updates/AppUpdates.h"

class LocalAppUpdates : public AppUpdates, public StandIn {
 public:
  LocalAppUpdates() : StandIn("updates") { Recall(this); }
  ~LocalAppUpdates() override { Remember(this); }

  Task<bool> IsThereOne(Kind) override {
    co_await Answer();
    // Refusing looks like having no newer version: the answer is false, not an exception.
    co_return IsNewer && !Refuses;
  }
  Task<> Bring(Kind) override {
    co_await Answer();
    // IsNewer stays as it is, so IsThereOne can say yes again afterwards.
    ++Brought;
    Remember(this);
  }

 private:
  bool IsNewer = false;
  int Brought = 0;
};
DESCRIBE(LocalAppUpdates, IsNewer, Brought)

class LocalAppReviews : public AppReviews, public StandIn {
 public:
  LocalAppReviews() : StandIn("reviews") { Recall(this); }
  ~LocalAppReviews() override { Remember(this); }

  Task<> Prepare() override {
    co_await Answer();
    // Thrown before the count, so Prepared holds just the times that it went well.
    if (Refuses) throw std::runtime_error("the player was asked not long ago");
    ++Prepared;
    Remember(this);
  }
  Task<> Show() override {
    co_await Answer();
    // Counts without asking whether Prepare came first.
    ++Shown;
    Remember(this);
  }

 private:
  int Prepared = 0, Shown = 0;
};
DESCRIBE(LocalAppReviews, Prepared, Shown)
