/*
 * Serves downloadable files from this machine, unless the settings name a public server. Status
 * and delay are written into the address when it is asked for, and the web server reads them back
 * out of the path. An address handed out earlier therefore keeps the disturbance of its time.
 */
#include <fstream>

#include "engine/Content.h"
#include "engine/Storage.h"
#include "platform/StandIn.h"
#include "platform/files/FileServer.h"
#include "platform/web/WebServer.h"

struct FileServerSettings {
  std::string Address;  // of a public server; "": this machine
};
DESCRIBE(FileServerSettings, Address)
static const Table<FileServerSettings> settings{"settings.json", "fileServer"};
// The comma runs ListTable while statics are set up; the variable exists only to have something to
// initialise.
static const bool areFilesListed = (ListTable("platform/files/", "", TypeOf<void>::Get()), true);

// Has what lies in content/platform/files/; what a test puts into stand-ins/files/ of the game's folder comes first.
class LocalFileServer : public FileServer, public StandIn {
 public:
  LocalFileServer() : StandIn("files") { Recall(this); }
  ~LocalFileServer() override { Remember(this); }

  std::string AddressOf(std::string path) override {
    if (!settings->Address.empty()) return settings->Address + path;
    return Format("{0}/{1}/{2}{3}", server.Address(), StatusNow(), Delay, path);
  }

 private:
  int StatusNow() const {
    if (!Problem().empty()) return WebServer::NoAnswer;
    return Refuses ? 404 : 200;
  }
  static WebServer::Answer AnswerFrom(const std::string& ownFolder,
                                      const std::string& path) {  // "/200/0.05/prices.json"
    std::istringstream parts(path);
    int status = 0;
    float delay = 0;
    std::string file;
    // Each ignore() eats one slash: 200 goes to status, 0.05 to delay, and the file keeps its own
    // slash as "/prices.json".
    parts.ignore() >> status;
    parts.ignore() >> delay >> file;
    auto answer = FileAt(ownFolder, status, file);
    answer.delay = delay;
    return answer;
  }
  static WebServer::Answer FileAt(const std::string& ownFolder, int status, const std::string& file) {
    // Any status but 200 is answered before a file is looked for. A path with ".." gets 404, since
    // it could lead out of the folder.
    if (status != 200 || file.find("..") != file.npos) return {status == 200 ? 404 : status, ""};
    std::ifstream own(ownFolder + file, std::ios::binary);
    if (own) return {200, {std::istreambuf_iterator<char>(own), {}}};
    try {
      return {200, ReadContent("platform/files" + file)};
    } catch (const std::exception& e) {
      return {404, e.what()};
    }
  }

  WebServer server{[folder = Files::Folder() + "/stand-ins/files"](const WebServer::Question& question) {
    return AnswerFrom(folder, question.path);
  }};
};
DESCRIBE(LocalFileServer)
