#include "online/save/PlayerFile.h"

#include "engine/Http.h"
#include "engine/Log.h"
#include "foundation/prefs/PlayerId.h"
#include "online/save/ReadSaved.h"
#include "online/save/RestoredMap.h"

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

// All of it if it is newer, else only what was paid for.
static void Take(const PlayerDataClass& file) {
  auto own = PlayerDataClass::LoadFromPrefs();
  if (!PlayerDataClass::IsFileNewer(own, file)) return file.SavePaidToPrefs();
  Log::Info("The player's file is newer: level {0} in place of {1}", file.lastOpenedLevel, own.lastOpenedLevel);
  file.SaveToPrefs();
  RestoredMap::Show();
}

struct Copies {         // as texts
  std::string own;      // what this device has, with what was newer in the file
  std::string file;     // what the file is to be
  bool isSame = false;  // it is that already
};

static Task<Copies> TakeWhatIsNewer(BackendSession session) {
  auto file = co_await PlayerFile::Load(session);
  if (playerId.Get() != session.PlayerId) throw std::runtime_error("somebody else has signed in meanwhile");
  PlayerDataClass::MarkChanges();
  if (file) Take(*file);
  auto next = PlayerDataClass::LoadFromPrefs();
  Copies now;
  now.own = next.Write();
  if (file) next.Replace(*file);
  now.file = next.Write();
  now.isSame = file && now.file == file->Write();
  co_return now;
}

// The file is read once more when the upload has begun: from then on no other device can write it in between.
Task<std::string> PlayerFile::Exchange(BackendSession session) {
  auto before = co_await TakeWhatIsNewer(session);
  if (before.isSame) co_return before.own;
  HttpRequest upload(co_await BeginUpload(session));
  auto now = co_await TakeWhatIsNewer(session);
  upload.method = "PUT";
  upload.json = now.file;
  Checked(co_await Http::Send(upload));
  co_await BackendService::Instance->FinalizeFileUpload(session, fileName, upload.url);
  Log::Info("File upload success: {0}", fileName);
  co_return now.own;
}
