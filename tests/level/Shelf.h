// Content delivery for tests: a few files at hand, each step noted, and it fails when told to.
#pragma once
#include "engine/Test.h"
#include "platform/delivery/ContentDelivery.h"

// Tests fill `files` and set `failures` or `catalogError` before the step that should fail, then
// read `loads` and `asked`.
class Shelf : public ContentDelivery {
 public:
  ~Shelf() override { Interrupt(); }
  static Shelf& Use() { return static_cast<Shelf&>(Instance.Use(std::make_unique<Shelf>())); }

  Task<std::vector<std::string>> CheckForCatalogUpdates() override {
    co_await NextFrame();
    if (!catalogError.empty()) throw std::runtime_error(catalogError);
    co_return std::vector<std::string>();
  }
  Task<std::vector<std::string>> UpdateCatalogs(std::vector<std::string> names) override { co_return names; }
  std::shared_ptr<ContentDownload> Download(std::vector<std::string> addresses) override {
    // One download runs at a time: whoever waits for the last one is let go before it is replaced.
    // The new one doesn't end by itself; a test ends it through `running`.
    Interrupt();
    asked = std::move(addresses);
    return running = std::make_shared<ContentDownload>();
  }
  // The size comes from a full Load, so asking for it counts in `loads`, can use up a failure and
  // throws for an unknown address.
  std::int64_t DownloadSize(std::string_view address) override { return std::int64_t(Load(address).size()); }
  std::string Load(std::string_view address) override {
    ++loads;
    auto* file = files.Find(std::string(address));
    // With 2 failures, two loads of a known file throw and the third succeeds. An unknown file
    // throws without using one up.
    if (!file || failures-- > 0) throw std::runtime_error("no " + std::string(address));
    return *file;
  }
  void Clear(std::vector<std::string>) override {}
  bool ClearAll() override { return true; }

  void Interrupt() {
    if (running) running->Done.Drop();
  }

  OrderedMap<std::string, std::string> files;
  int failures = 0, loads = 0;
  std::string catalogError;
  std::vector<std::string> asked;
  std::shared_ptr<ContentDownload> running;
};
