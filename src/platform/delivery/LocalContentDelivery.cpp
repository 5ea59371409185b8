#include "engine/Content.h"
#include "engine/Time.h"
#include "platform/StandIn.h"
#include "platform/delivery/ContentDelivery.h"

struct ContentCatalog {
  std::string Name;
  int Version = 1;
  std::string Location;              // where its files lie, before the game completes it
  std::vector<std::string> Folders;  // of content/; a file's name there is its address
};
DESCRIBE(ContentCatalog, Name, Version, Location, Folders)
static const Table<ContentCatalog> catalog{"platform/delivery/catalog.json"};

// Serves what lies in content/, and remembers what it would have brought to the device.
class LocalContentDelivery : public ContentDelivery, public StandIn {
 public:
  LocalContentDelivery() : StandIn("delivery") { Recall(this); }
  ~LocalContentDelivery() override { Remember(this); }

  Task<std::vector<std::string>> CheckForCatalogUpdates() override {
    co_await Answer();
    std::vector<std::string> old;
    if (KnownVersion != NewestVersion()) old.push_back(catalog->Name);
    co_return old;
  }
  Task<std::vector<std::string>> UpdateCatalogs(std::vector<std::string> names) override {
    co_await Answer();
    KnownVersion = NewestVersion();
    Remember(this);
    co_return names;
  }

  std::shared_ptr<ContentDownload> Download(std::vector<std::string> addresses) override {
    auto download = std::make_shared<ContentDownload>();
    download->Done = Bring(download, std::move(addresses));
    return download;
  }

  std::int64_t DownloadSize(std::string_view address) override {
    auto file = Read(address);
    return IsOnDevice(address, file) ? 0 : std::int64_t(file.size());
  }
  std::string Load(std::string_view address) override {
    auto file = Read(address);
    if (!IsOnDevice(address, file)) Fetch(address, file);
    return file;
  }

  void Clear(std::vector<std::string> addresses) override {
    for (auto& address : addresses) OnDevice.Remove(address);
    Remember(this);
  }
  bool ClearAll() override {
    OnDevice.Clear();
    Remember(this);
    return true;
  }

  int BytesPerSecond = 1'000'000;
  int PublishedVersion = 0;  // above the catalogue's own: a newer one is out
  std::string MoreFolder;    // seen from content/, with files that only a journey has

 private:
  int NewestVersion() const { return std::max(PublishedVersion, catalog->Version); }

  std::optional<std::string> Find(std::string_view address) const {
    if (address.find_first_of("/\\.") != address.npos) return {};
    auto folders = catalog->Folders;
    if (!MoreFolder.empty()) folders.push_back(MoreFolder);
    for (auto& folder : folders) {
      try {
        return ReadContent(folder + std::string(address) + ".json");
      } catch (const std::exception&) {  // it isn't in this one
      }
    }
    return {};
  }
  std::string Read(std::string_view address) const {
    auto file = Find(address);
    if (!file) throw std::runtime_error("no catalogue has " + std::string(address));
    return std::move(*file);
  }

  // A file that has changed since it was brought is an old version.
  bool IsOnDevice(std::string_view address, const std::string& file) const {
    auto* version = OnDevice.Find(std::string(address));
    return version && *version == HashOf(file);
  }
  void Fetch(std::string_view address, const std::string& file) {
    if (auto problem = Problem(); !problem.empty()) throw std::runtime_error(problem);
    auto location = TransformLocation.IsEmpty() ? catalog->Location : TransformLocation.Ask(catalog->Location);
    if (location.find("://") == location.npos) throw std::runtime_error("no server at " + location);
    OnDevice[std::string(address)] = HashOf(file);
  }

  Task<> Bring(std::shared_ptr<ContentDownload> download, std::vector<std::string> addresses) {
    co_await Answer();
    std::erase_if(addresses, [this](auto& address) { return !Find(address); });
    std::int64_t all = 0, come = 0;
    double start = Time::Now();
    for (auto& address : addresses) all += DownloadSize(address);
    for (auto& address : addresses) {
      auto size = DownloadSize(address);
      if (!size) continue;
      come += size;
      double arrival = start + double(come) / BytesPerSecond;  // of many small ones in the same frame
      while (Time::Now() < arrival) co_await NextFrame();
      Fetch(address, Read(address));
      download->Completed = float(come) / float(all);
    }
    download->Completed = 1;
    Remember(this);
  }

  int KnownVersion = 0;
  OrderedMap<std::string, std::uint32_t> OnDevice;  // addresses, each with what was in the file
};
DESCRIBE(LocalContentDelivery, BytesPerSecond, PublishedVersion, MoreFolder, KnownVersion, OnDevice)
