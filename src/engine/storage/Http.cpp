/*
 * Turns HTTP requests into tasks that finish with a reply. Each request fills a Transfer and goes
 * through Begin, which runs it beside the game and starts GiveUp to watch the time. Whichever of
 * the two comes first finishes the task, and the other finds it done and leaves it alone.
 * Transfers remembers those under way so that they are cancelled when it is destroyed.
 */
#include "engine/Http.h"

#include "engine/Service.h"
#include "engine/storage/Transfer.h"
#include "engine/world/World.h"

class Transfers : public Entity {  // those under way; they end with the game
 public:
  static const Service<Transfers> Instance;
  ~Transfers() override {
    for (auto& one : all)
      if (auto transfer = one.lock()) transfer->Cancel();
  }
  void Add(const std::shared_ptr<Transfer>& transfer) {
    std::erase_if(all, [](auto& one) { return one.expired(); });
    all.push_back(transfer);
  }

 private:
  // Weak, so that the list doesn't keep finished transfers alive; Add clears out their entries.
  std::vector<std::weak_ptr<Transfer>> all;
};
const Service<Transfers> Transfers::Instance([] { return std::make_unique<Transfers>(); });

static Task<> GiveUp(std::shared_ptr<Transfer> transfer, Task<HttpReply> task, float afterSeconds) {
  double end = World::Now().real + afterSeconds;
  while (!task.IsDone() && World::Now().real < end) co_await NextFrame();
  if (task.IsDone()) co_return;
  HttpReply none;
  none.error = "the request timed out";
  // The task gets its error here, so that the callback in Begin, which may still come after the
  // cancelling, finds it done and doesn't drop it.
  task.Finish(none);
  transfer->Cancel();
}

static Task<HttpReply> Begin(std::shared_ptr<Transfer> transfer) {
  Task<HttpReply> task;
  Transfers::Instance->Add(transfer);
  GiveUp(transfer, task, transfer->timeout).Forget();
  auto answer = [transfer, task] {
    if (task.IsDone()) return;
    // Cancelled without a timeout, as when the game ends: there is no reply to give.
    if (transfer->IsCancelled()) task.Drop();
    else task.Finish(std::move(transfer->reply));
  };
  World::RunBeside([transfer] { transfer->Run(); }, std::move(answer));
  return task;
}

Task<HttpReply> Http::Send(HttpRequest request) {
  auto transfer = std::make_shared<Transfer>(request.url, request.timeoutSeconds);
  for (auto& header : request.headers) transfer->AddHeader(header.c_str());
  if (!request.certificate.empty()) transfer->Trust(request.certificate);
  // A GET goes out without its `json`. For others the method is set after the body; Post sets none
  // and leaves it to Transfer::Send.
  if (request.method != "GET") {
    transfer->Send(std::move(request.json));
    transfer->SetMethod(request.method.c_str());
  }
  return Begin(transfer);
}
// Counts one late answer for as long as this object lives; the destructor takes it back.
HeldAnswer::HeldAnswer() { World::ExpectLate(1); }
HeldAnswer::~HeldAnswer() { World::ExpectLate(-1); }

Task<HttpReply> Http::Get(std::string url, float timeoutSeconds) {
  return Begin(std::make_shared<Transfer>(url, timeoutSeconds));
}
Task<HttpReply> Http::GetJson(std::string url, float timeoutSeconds) {
  auto transfer = std::make_shared<Transfer>(url, timeoutSeconds);
  transfer->AddHeader("Accept: application/json");
  return Begin(transfer);
}
Task<HttpReply> Http::Post(std::string url, std::string json, float timeoutSeconds) {
  auto transfer = std::make_shared<Transfer>(url, timeoutSeconds);
  transfer->Send(std::move(json));
  return Begin(transfer);
}
