/*
 * Plays the backend inside the game: operations are tasks on files below "backend/", while
 * contents travel through a small web server. An upload takes three steps: InitiateFileUpload
 * writes a pending mark and gives an address, a PUT there leaves the bytes in memory, and
 * FinalizeFileUpload puts them in the file. An operation begins with Hear, which can delay it or
 * fail before anything has happened, and ends with Answered, which can fail when all is done.
 */
#include <fstream>
#include <sstream>

#include "engine/Storage.h"
#include "platform/StandIn.h"
#include "platform/backend/BackendService.h"
#include "platform/web/WebServer.h"

// Holds the files of all accounts in a folder of its own, which journeys take along to another device. Files come and
// go over HTTP.
//
//   set LocalBackend.Only FinalizeFileUpload   what else is set happens to this operation alone; also Upload, Download
//   set LocalBackend.LosesAnswers true         it acts, but nobody hears its answer
class LocalBackend : public BackendService, public StandIn {
 public:
  LocalBackend() : StandIn("backend") { Recall(this); }
  ~LocalBackend() override { Remember(this); }

  std::string Only;
  bool LosesAnswers = false;

  Task<BackendSession> LoginWithFacebook(std::string accessToken) override {  // "ann+bob" is ann, who has a friend
    // "ann+bob" is cut at 3, which leaves "ann"; without a plus the whole token is taken. The word
    // in front keeps these accounts apart from Apple's.
    return Login("LoginWithFacebook", "facebook " + accessToken.substr(0, accessToken.find('+')));
  }
  Task<BackendSession> LoginWithApple(std::string identityToken) override {  // "token of ann, login 3"
    return Login("LoginWithApple", AppleUser(identityToken));
  }

  Task<std::vector<BackendFile>> GetFiles(BackendSession session) override {
    co_await Hear("GetFiles");
    auto folder = FolderOf(session);
    std::vector<BackendFile> files;
    for (auto& name : Files::List(folder))
      if (!name.ends_with(pending)) files.push_back({name, AddressOf("Download", folder + "/" + name)});
    Answered("GetFiles");
    co_return files;
  }
  Task<std::string> InitiateFileUpload(BackendSession session, std::string name) override {
    co_await Hear("InitiateFileUpload");
    auto file = FolderOf(session) + "/" + name;
    // The mark is a file, so an unfinished upload still blocks new ones after a restart, until it
    // is finalized or aborted.
    if (Files::Exists(file + pending))
      throw BackendException(BackendException::UploadIsPending, "an upload of this file is pending");
    // The first upload of PlayerData in a run is "PlayerData.1". The mark holds this name, so that
    // finalizing can tell which upload is the current one.
    auto upload = Format("{0}.{1}", file, ++begun);
    Files::Write(file + pending, upload);
    Answered("InitiateFileUpload");
    co_return AddressOf("Upload", upload);
  }
  Task<> FinalizeFileUpload(BackendSession session, std::string name, std::string address) override {
    co_await Hear("FinalizeFileUpload");
    auto file = FolderOf(session) + "/" + name;
    auto upload = Files::Exists(file + pending) ? Files::Read(file + pending) : "";
    // The address ends with the upload's name, so one from an earlier, aborted upload doesn't
    // match and its bytes aren't taken. Nor are there any if no PUT has come.
    auto bytes = !upload.empty() && address.ends_with(upload) ? arrived->Take(upload) : std::nullopt;
    if (!bytes) throw BackendException(NotFound, "there is no such upload");
    Files::Write(file, *bytes);
    Files::Delete(file + pending);
    ++Uploads;
    Answered("FinalizeFileUpload");
  }
  Task<> AbortFileUpload(BackendSession session, std::string name) override {
    co_await Hear("AbortFileUpload");
    Files::Delete(FolderOf(session) + "/" + name + pending);
    Answered("AbortFileUpload");
  }
  Task<> DeleteFile(BackendSession session, std::string name) override {
    co_await Hear("DeleteFile");
    Files::Delete(FolderOf(session) + "/" + name);
    Answered("DeleteFile");
  }

  Task<std::string> ExecuteCloudScript(BackendSession session, std::string operation) override {
    co_await Hear("ExecuteCloudScript");
    if (operation != "deletePlayer") throw BackendException(NotFound, "there is no operation " + operation);
    auto folder = FolderOf(session);
    Files::Delete(folder);
    // Written after the folder is deleted, or it would go too. It makes FolderOf refuse sessions
    // that are still open, and IdOf move on to another id.
    Files::Write(folder + gone, "");  // the same login gets another account from now on
    Answered("ExecuteCloudScript");
    co_return R"({"messageValue":"deleted"})";
  }

  // --- for journeys. The player is "facebook ann" or "apple ann"
  bool IsInFile(std::string player, std::string part) const {
    auto file = FileOfPlayer(player);
    return Files::Exists(file) && Files::Read(file).find(part) != std::string::npos;
  }
  // Goes straight to the file: no session, no pending mark, and Uploads doesn't count it.
  void PutFile(std::string player, std::string text) { Files::Write(FileOfPlayer(player), text); }
  int Uploads = 0;  // that have ended well

 private:
  static constexpr int NotFound = 1000, NotSignedIn = 1074;
  static constexpr auto pending = ".pending", gone = "/gone";

  // --- what can go wrong
  bool IsMeant(const std::string& operation) const { return Only.empty() || Only == operation; }
  // An operation that isn't meant passes at once, without even the delay. Network trouble comes
  // out of Answer as a plain runtime_error, a refusal as a BackendException, so callers can tell
  // them apart.
  Task<> Hear(std::string operation) {
    if (!IsMeant(operation)) co_return;
    co_await Answer();
    if (Refuses) throw BackendException(NotFound, operation + " is refused");
  }
  // Comes after the work: a FinalizeFileUpload that fails here has already replaced the file and
  // removed its mark.
  void Answered(const std::string& operation) const {
    if (LosesAnswers && IsMeant(operation)) throw std::runtime_error("no answer came");
  }
  // Status and delay are written into the address itself, because the server's handler knows none
  // of the settings. What is set later doesn't change an address already given out. A refusal goes
  // before a network problem.
  std::string AddressOf(const std::string& transfer, const std::string& file) const {
    bool isMeant = IsMeant(transfer);
    int status = isMeant && Refuses ? 403 : isMeant && !Problem().empty() ? WebServer::NoAnswer : 200;
    return Format("{0}/{1}/{2}/{3}", server.Address(), status, isMeant ? Delay : 0, file);
  }

  // --- accounts
  static std::string AppleUser(const std::string& token) {
    constexpr std::string_view beginning = "token of ";
    if (!token.starts_with(beginning)) throw BackendException(NotSignedIn, "the token is wrong");
    // In "token of ann, login 3" the beginning is 9 long and the comma stands at 12, so 3
    // characters are taken: "ann". Without a comma it is all the rest.
    return "apple " + token.substr(beginning.size(), token.find(',') - beginning.size());
  }
  static std::string FileOfPlayer(const std::string& player) { return "backend/" + IdOf(player) + "/PlayerData"; }
  // Turns the player's name into 16 hexadecimal digits, lowest first. If that account has been
  // deleted, its id is hashed in turn, and so on until one has no mark: several deletions in a row
  // each lead to a new id.
  static std::string IdOf(const std::string& player) {  // the same until it is deleted
    std::uint64_t hash = 14695981039346656037u;
    for (unsigned char c : player) hash = (hash ^ c) * 1099511628211u;
    std::string id;
    for (int digit = 0; digit < 16; ++digit, hash >>= 4) id += "0123456789ABCDEF"[hash & 15];
    return Files::Exists("backend/" + id + gone) ? IdOf(id) : id;
  }
  Task<BackendSession> Login(std::string operation, std::string player) {
    co_await Hear(operation);
    BackendSession session;
    session.PlayerId = IdOf(player);
    // Nothing is ever removed from players, so the count makes each ticket of a run different,
    // even for the same player.
    session.Ticket = Format("{0}-{1}", session.PlayerId, players.Count());
    players[session.Ticket] = session.PlayerId;
    Answered(operation);
    co_return session;
  }
  std::string FolderOf(const BackendSession& session) const {
    // A ticket counts only if this run has given it out and its account hasn't been deleted since.
    auto* player = players.Find(session.Ticket);
    if (!player || Files::Exists("backend/" + *player + gone))
      throw BackendException(NotSignedIn, "the session doesn't count any more");
    return "backend/" + *player;
  }
  OrderedMap<std::string, std::string> players;  // by their tickets

  // --- transfers
  int begun = 0;   // uploads, in this run
  class Arrived {  // what the web server's thread has been sent
   public:
    void Add(const std::string& upload, std::string bytes) {
      std::lock_guard lock(mutex);
      uploads[upload] = std::move(bytes);
    }
    // Hands the bytes over and forgets them, so an upload can be finalized only once. They are
    // moved out before Remove destroys the entry.
    std::optional<std::string> Take(const std::string& upload) {
      std::lock_guard lock(mutex);
      auto* bytes = uploads.Find(upload);
      if (!bytes) return {};
      auto taken = std::move(*bytes);
      uploads.Remove(upload);
      return taken;
    }

   private:
    std::mutex mutex;
    OrderedMap<std::string, std::string> uploads;
  };
  // Runs for the web server, so it is static and works only with what it is handed, not with the
  // members of LocalBackend.
  static WebServer::Answer Transfer(const std::string& folder, Arrived& arrived, const WebServer::Question& question) {
    std::istringstream parts(question.path);  // "/200/0.05/backend/8F2A61C07D3B9E54/PlayerData"
    WebServer::Answer answer;
    std::string file;
    // Each ignore skips a slash. The path in the example gives 200, then 0.05, then
    // "backend/8F2A61C07D3B9E54/PlayerData".
    parts.ignore() >> answer.status;
    parts.ignore() >> answer.delay;
    parts.ignore() >> file;
    // Before the file is touched: with a refused upload no bytes arrive, and finalizing it fails.
    if (answer.status != 200) return answer;
    if (!file.starts_with("backend/") || file.find("..") != file.npos) return {404, ""};
    if (question.method == "PUT") {
      arrived.Add(file, question.body);
    } else {
      std::ifstream bytes(folder + "/" + file, std::ios::binary);
      answer.body = {std::istreambuf_iterator<char>(bytes), {}};
    }
    return answer;
  }
  std::shared_ptr<Arrived> arrived = std::make_shared<Arrived>();
  // Must stay below arrived, which it copies when it is built; it is also destroyed first. The
  // handler has its own share of arrived and a copy of the folder's path, so it needs no pointer
  // to this object.
  WebServer server{[folder = Files::Folder(), arrived = arrived](const WebServer::Question& question) {
    return Transfer(folder, *arrived, question);
  }};
};
DESCRIBE(LocalBackend, Only, LosesAnswers, Uploads, IsInFile, PutFile)
