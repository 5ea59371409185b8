#include "online/save/PlayerFile.h"

#include "engine/Http.h"
#include "engine/Log.h"
#include "foundation/prefs/PlayerId.h"
#include "online/save/ReadSaved.h"

static constexpr auto fileName = "PlayerData";

static HttpReply Checked(HttpReply reply) {
  if (reply.IsOk()) return reply;
  throw std::runtime_error(Format("the player's file didn't come through: {0} {1}", reply.status, reply.error));
}

static Task<SavedText> Download(std::string address) {
  auto reply = Checked(co_await Http::Get(address));
  co_return reply.body;
}

Task<std::optional<PlayerDataClass>> PlayerFile::Load(BackendSession session) {
  auto files = co_await BackendService::Instance->GetFiles(session);
  auto file = std::ranges::find(files, fileName, &BackendFile::Name);
  if (file == files.end()) co_return std::nullopt;
  auto reading = ReadSaved<PlayerDataClass>([address = file->Address] { return Download(address); });
  auto data = co_await reading;
  co_return data;
}

// Only one upload can be under way. One that was left, perhaps by a game that was killed, gives way.
static Task<std::string> BeginUpload(BackendSession session) {
  auto& service = *BackendService::Instance;
  try {
    auto address = co_await service.InitiateFileUpload(session, fileName);
    co_return address;
  } catch (const BackendException& error) {
    if (error.Code != BackendException::UploadIsPending) throw;
  }
  Log::Info("An upload of the player's file is still pending: it is aborted");
  co_await service.AbortFileUpload(session, fileName);
  auto address = co_await service.InitiateFileUpload(session, fileName);
  co_return address;
}

// The file is read after the upload has begun: nobody else's can end in between. One that is further keeps its place,
// but for what was paid for.
Task<> PlayerFile::Save(BackendSession session, PlayerDataClass data) {
  auto& service = *BackendService::Instance;
  HttpRequest upload(co_await BeginUpload(session));
  auto old = co_await Load(session);
  if (playerId.Get() != session.PlayerId) throw std::runtime_error("somebody else has signed in meanwhile");
  bool isOldNewer = old && PlayerDataClass::IsFileNewer(data, *old);  // then the next start restores it
  if (old && !isOldNewer) old->SavePaidToPrefs();
  auto next = isOldNewer ? *old : data;
  if (old) next.KeepPaid(isOldNewer ? data : *old);
  std::erase_if(next.paid, &PaidGoods::isMissing);  // else they would count as saved, and another copy could lack them
  for (auto& goods : next.paid) goods.isSaved = false;  // that is for each device to know
  upload.method = "PUT";
  upload.json = next.Write();
  if (isOldNewer && upload.json == old->Write()) {
    Log::Info("The player's file is further: it stays");
    co_await service.AbortFileUpload(session, fileName);
    co_return;
  }
  Checked(co_await Http::Send(upload));
  co_await service.FinalizeFileUpload(session, fileName, upload.url);
  PaidGoods::NoteAsSaved(next.paid);
  if (!isOldNewer && playerId.Get() == session.PlayerId) next.NoteAsSaved();
  Log::Info("File upload success: {0}", fileName);
}
