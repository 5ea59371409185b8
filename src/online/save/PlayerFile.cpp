#include "online/save/PlayerFile.h"

#include "app/scenes/SceneManagement.h"
#include "engine/Http.h"
#include "engine/Log.h"
#include "foundation/prefs/PlayerId.h"
#include "online/save/AccountCopies.h"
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
  co_return data.value_or(PlayerDataClass());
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

struct MergedCopy {
  PlayerDataClass copy;
  bool isInFile = false;  // already
};

static auto OpenClaims() {
  return std::ranges::count_if(OwedBook().Debts, [](auto& debt) { return debt.IsUntilSettled && !debt.Gifts.empty(); });
}

// A level is won for the account that it was begun with. Then the map comes, and asks again.
static bool IsPlaying() {
  return SceneManagement::IsSceneChanging() || SceneManagement::IsCurrentSceneLevel() ||
         SceneManagement::IsCurrentSceneMiniGame();
}

// Whether the copy in use becomes this account's, or still is. Fails if it can't be.
static bool ChangeCopy(const std::string& account, const std::optional<PlayerDataClass>& file) {
  if (playerId.Get() == account) {
    if (AccountCopies::IsAnothers(account) && IsPlaying()) throw std::runtime_error("a level is being played");
    return AccountCopies::SignIn(account, file);
  }
  bool isStillHis = AccountCopies::Owner.Get() == account && !AccountCopies::HasGuestsPurchases();
  if (!isStillHis) throw std::runtime_error("somebody else has signed in meanwhile");
  return false;
}

static Task<MergedCopy> Merge(BackendSession session) {
  auto file = co_await PlayerFile::Load(session);
  bool isOther = ChangeCopy(session.PlayerId, file);
  auto own = PlayerDataClass::LoadFromPrefs();
  auto claims = OpenClaims();
  own.MergedWith(file.value_or(PlayerDataClass())).SaveToPrefs();
  auto merged = PlayerDataClass::LoadFromPrefs();
  // What was claimed elsewhere may be offered in a window.
  if (isOther || !merged.LooksLike(own) || OpenClaims() < claims) {
    Log::Info("The player's file brings him to level {0}", merged.lastOpenedLevel);
    RestoredMap::Show();
  }
  co_return {merged, file && merged.Write() == file->Write()};
}

// The file is read once more when the upload has begun: from then on no other device can write it in between.
Task<std::string> PlayerFile::Exchange(BackendSession session) {
  auto merged = co_await Merge(session);
  if (!merged.isInFile) {
    HttpRequest upload(co_await BeginUpload(session));
    merged = co_await Merge(session);
    merged.copy.NoteSent(false);
    upload.method = "PUT";
    upload.json = merged.copy.Write();
    Checked(co_await Http::Send(upload));
    co_await BackendService::Instance->FinalizeFileUpload(session, fileName, upload.url);
    Log::Info("File upload success: {0}", fileName);
  }
  merged.copy.NoteSent(true);
  co_return merged.copy.Write();
}
