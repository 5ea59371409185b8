/*
 * Keeps the values in a map in memory and turns the whole map into one block of bytes for each
 * save. The constructor reads all three files and keeps the state with the highest save number.
 * Set, Remove and Clear change the map and note that they did; Save writes if there is such a
 * note. As each file holds the full state, any whole one is enough to start from.
 */
#include "engine/storage/StorageFile.h"

#include <zlib.h>

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/Log.h"
#include "engine/data/Folders.h"

// The values are CBOR: unlike JSON it keeps texts that aren't valid UTF-8, and whole floats apart from integers. Before
// them stand a mark, the checksum of all that follows it, their length and the number of the save. What older versions
// of the game have stored is CBOR alone.
using Store = nlohmann::json;
static constexpr std::string_view mark = "TUMB";

StorageFile::StorageFile(std::filesystem::path dataFolder)
    : folder(std::move(dataFolder)),
      files{OverwrittenFile(folder / "values.cbor"), OverwrittenFile(folder / "values-by-turns.cbor")},
      copy(std::make_shared<DiskCopy>(folder, folder / "values-on-disk.cbor")) {
  const std::filesystem::path all[]{files[0].path, files[1].path, folder / "values-on-disk.cbor"};
  auto there = std::ranges::count_if(all, [](auto& file) { return std::filesystem::exists(file); });
  auto whole = std::ranges::count_if(all, [this](auto& file) { return Take(file); });
  // With two of three whole, the next Save writes even if no value changes. An empty folder isn't
  // a change: there is 0.
  hasChanged = there > 0 && whole < 3;  // so that all soon are
  if (there == 0 || whole > 0) return;
  Log::Error("Storage: can't read what was stored, so the game begins anew");
  for (auto& file : all) SetAside(file);
}

// --- reading
static std::string Written(std::size_t number) {
  std::string bytes;
  // Highest byte first, and four bytes however wide size_t is: 258 becomes 0, 0, 1, 2. TakeNumber
  // reads the same order.
  for (int shift = 24; shift >= 0; shift -= 8) bytes += char(number >> shift);
  return bytes;
}
static std::uint32_t TakeNumber(std::string_view& bytes) {
  if (bytes.size() < 4) throw std::runtime_error("it has been cut");
  std::uint32_t number = 0;
  // Without the cast a byte from 0x80 up could be negative where char is signed, and would fill
  // the higher bits with ones.
  for (char byte : bytes.substr(0, 4)) number = number << 8 | std::uint8_t(byte);
  bytes.remove_prefix(4);
  return number;
}
static std::uint32_t ChecksumOf(std::string_view bytes) {
  return std::uint32_t(crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

static StorageFile::Value ValueOf(const Store& value) {
  if (value.is_number_integer()) return value.get<int>();
  if (value.is_number_float()) return value.get<float>();
  return value.get<std::string>();  // fails on anything else
}

StorageFile::Saved StorageFile::Read(std::string_view bytes) {
  Saved read;
  // Bytes without the mark are parsed as they stand and keep number 0. Save counts from 1, so a
  // file with the mark wins over them.
  if (bytes.starts_with(mark)) {
    bytes.remove_prefix(mark.size());
    auto checksum = TakeNumber(bytes);
    auto length = TakeNumber(bytes);
    // Whatever lies behind the stated length is dropped, so the tail of a longer save wouldn't
    // matter. If there are too few bytes, the checksum finds out.
    bytes = bytes.substr(0, length);
    if (ChecksumOf(bytes) != checksum) throw std::runtime_error("it isn't as it was written");
    read.number = TakeNumber(bytes);
  }
  const auto all = Store::from_cbor(bytes);
  for (auto& [key, value] : all.get_ref<const Store::object_t&>()) read.values[key] = ValueOf(value);
  return read;
}

bool StorageFile::Take(const std::filesystem::path& from) try {
  if (!std::filesystem::exists(from)) return false;
  auto read = Read(ReadFile(from).value_or(""));
  // Replaced only after all of it could be read, so a damaged file leaves no half state. Equal
  // numbers are let in, since saved starts at 0 and so may the file.
  if (read.number >= saved.number) saved = std::move(read);
  return true;
} catch (const std::exception& e) {
  Log::Warning("Storage: can't read {0}: {1}", from.string(), e.what());
  return false;
}

void StorageFile::SetAside(const std::filesystem::path& damaged) {
  if (!std::filesystem::exists(damaged)) return;
  auto aside = damaged;
  // The loop runs at least once, because aside is at first the damaged file itself. It stops at
  // the first free name, so earlier damaged files are kept.
  for (int number = 1; std::filesystem::exists(aside); ++number)
    aside.replace_filename(Format("values.damaged-{0}.cbor", number));
  std::error_code error;
  std::filesystem::rename(damaged, aside, error);
  if (!error) return;
  Log::Error("Storage: can't set it aside either, so nothing is stored: {0}", error.message());
  // From now on Save returns early and HasFailed is true, so the unreadable file isn't written
  // over.
  folder.Close();
}

// --- writing
std::string StorageFile::BytesOf(const Saved& saved) {
  auto all = Store::object();
  for (auto& [key, value] : saved.values) std::visit([&, &key = key](auto& v) { all[key] = v; }, value);
  auto rest = Written(saved.number);
  Store::to_cbor(all, rest);
  // The checksum covers the number of the save as well as the values. Read takes the parts in this
  // same order.
  return std::string(mark) + Written(ChecksumOf(rest)) + Written(rest.size()) + rest;
}

void StorageFile::Save() {
  if (auto problem = copy->TakeProblem(); !problem.empty()) Log::Warning("Storage: {0}", problem);
  if (!hasChanged || folder.IsClosed()) return;
  ++saved.number;
  auto bytes = BytesOf(saved);
  try {
    // Save 7 goes to files[1] and save 8 to files[0], so the last good save stays untouched while
    // the other file is written.
    files[saved.number % 2].Write(bytes);
    lastCopy = copy->Write(std::move(bytes));
    hasChanged = hasFailed = false;
  } catch (const std::exception& e) {  // the disk may be full: the next frame tries again, and spares the other file
    --saved.number;
    // Logged once for a row of failures. hasChanged stays true, which is what makes the next Save
    // try again.
    if (!std::exchange(hasFailed, true)) Log::Error("Storage: {0}", e.what());
  }
}

Function<bool()> StorageFile::WaitForDisk() const {
  // It holds the DiskCopy and a number but not this object, so it can outlive the StorageFile.
  return [copy = copy, last = lastCopy] { return copy->WaitFor(last); };
}

// --- the values
const StorageFile::Value* StorageFile::Find(std::string_view key) const {
  auto at = saved.values.find(key);
  return at == saved.values.end() ? nullptr : &at->second;
}
void StorageFile::Set(std::string_view key, Value value) {
  auto at = saved.values.find(key);
  // An equal value isn't a change, so setting the same one in each frame writes no file. A new key
  // skips that comparison: it begins as int 0, and storing 0 must count as a change too.
  if (at == saved.values.end()) at = saved.values.try_emplace(std::string(key)).first;
  else if (at->second == value) return;
  at->second = std::move(value);
  hasChanged = true;
}
void StorageFile::Remove(std::string_view key) {
  auto at = saved.values.find(key);
  if (at == saved.values.end()) return;
  saved.values.erase(at);
  hasChanged = true;
}
void StorageFile::Clear() {
  hasChanged |= !saved.values.empty();
  saved.values.clear();
}
std::vector<std::string> StorageFile::Keys() const {
  std::vector<std::string> keys;
  for (auto& [key, value] : saved.values) keys.push_back(key);
  return keys;
}
