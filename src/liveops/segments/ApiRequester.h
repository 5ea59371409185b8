// Asks the segmentation service, which answers with a record as JSON.
//
//   auto modifier = co_await ApiRequester::GetResponse<LevelMoveModifierData>("leveldesign/additive_move?level=12.3");
#pragma once
#include <optional>

#include "engine/Describe.h"
#include "engine/Http.h"
#include "engine/Log.h"
#include "platform/segmentation/SegmentationService.h"

// Wraps a request to the segmentation service as a coroutine that ends in a record or in nothing.
// Read turns an error status, an empty body and JSON that can't be parsed into the same empty
// optional, so callers have one case of failure to test.
class ApiRequester {
 public:
  // The question is taken by value because the coroutine goes on after its caller's string may be
  // gone.
  template <class Record> static Task<std::optional<Record>> GetResponse(std::string question) {  // none if it fails
    auto address = SegmentationService::Instance->AddressOf(question);
    Log::Info("Segment URL : {0}", address);
    auto reply = co_await Http::GetJson(address);
    co_return Read<Record>(reply);
  }

 private:
  template <class Record> static std::optional<Record> Read(const HttpReply& reply) try {
    if (!reply.IsOk()) {
      Log::Warning("The segmentation service doesn't answer: {0} {1}", reply.status, reply.error);
      return {};
    }
    Log::Info("Segmentation Response {0}", reply.body);
    if (reply.body.empty()) return {};
    // What this throws ends in the catch below, as an empty optional.
    return FromJson<Record>(reply.body);
  } catch (const std::exception& e) {
    Log::Warning("The segmentation service's answer can't be read: {0}", e.what());
    return {};
  }
};
