/*
 * Turns JSON into a tree of typed values and writes such a tree into the memory of the types it
 * describes. Reading holds each node against its type and keeps bytes, a text or parts with their
 * offsets; a node that doesn't fit throws, which Read turns into a message and no value. Writing
 * walks down the tree, adds the offsets to the address it was given, and hands references and
 * events to the caller's Links. Override lays one tree over another, which is how a record's own
 * members win over those of a file that it uses.
 */
#include "engine/data/DataValue.h"

#include "engine/Complete.h"
#include "engine/Content.h"
#include "engine/ReadNumber.h"
#include "engine/data/Description.h"
#include "engine/world/World.h"

// Reader::Read catches it and puts the node's name in front, so the texts thrown here needn't say
// where they belong.
struct Unfit : std::runtime_error {  // a node is not what its type needs
  using runtime_error::runtime_error;
};

// --- numbers
template <class T> static T ReadWhole(std::string_view text) {
  // Tried first, because a large 64-bit number would lose digits on the way through a double.
  if (auto whole = ReadNumber<T>(text)) return *whole;
  auto number = ReadNumber<double>(text);     // 3.0 and 1e3 are whole too
  constexpr double limit = 9007199254740992;  // from here on not every whole number is there
  // The range is asked before the cast, which is undefined for a number that T can't hold. For an
  // int8, 3.0 gives 3, 2.5 fails at trunc and 1e3 fails at the upper bound of 127.
  bool fits = number && std::trunc(*number) == *number && std::abs(*number) <= limit &&
              *number >= double(std::numeric_limits<T>::min()) && *number <= double(std::numeric_limits<T>::max());
  if (!fits) throw Unfit(std::string(text) + " doesn't fit");
  return T(*number);
}
template <class T> static void PutWhole(std::string_view text, void* place) {
  T value = ReadWhole<T>(text);
  std::memcpy(place, &value, sizeof value);
}
static void PutInt(const TypeData& type, std::string_view text, void* place) {
  // Enumerations come through here too, so their numbers are held to the same range: 300 doesn't
  // fit into one unsigned byte.
  switch (type.size) {
    case 1:
      return type.isSigned ? PutWhole<std::int8_t>(text, place) : PutWhole<std::uint8_t>(text, place);
    case 2:
      return type.isSigned ? PutWhole<std::int16_t>(text, place) : PutWhole<std::uint16_t>(text, place);
    case 4:
      return type.isSigned ? PutWhole<std::int32_t>(text, place) : PutWhole<std::uint32_t>(text, place);
    default:
      return type.isSigned ? PutWhole<std::int64_t>(text, place) : PutWhole<std::uint64_t>(text, place);
  }
}
template <class T> static void PutFraction(std::string_view text, void* place) {
  auto value = ReadNumber<T>(text);
  if (!value) throw Unfit(std::string(text) + " doesn't fit");
  std::memcpy(place, &*value, sizeof *value);
}

static void PutEnum(const TypeData& type, const JsonNode& node, void* place) {
  // A number needs no entry of that value; only its range is checked.
  if (node.kind == JsonNode::Number) return PutInt(type, node.text, place);
  for (auto& entry : EnumEntries(type.text, type.firstValue))
    if (entry.name == node.text) return PutInt(type, std::to_string(entry.value), place);
  throw Unfit("no value " + node.text);
}

// --- tables that must be complete
static bool Names(std::string_view text, const EnumEntry& value) {
  return text == value.name || text == std::to_string(value.value);
}
// With a member the rows are records that carry the value's name or number in it. Without one the
// rows are known by their own keys.
static bool HasRow(const JsonNode& table, const EnumEntry& value, const char* member) {
  return std::ranges::any_of(table.items, [&](auto& row) {
    auto* named = member ? row.Find(member) : nullptr;
    return named ? Names(named->text, value) : !member && Names(row.name, value);
  });
}
// The first that stands in another's place: those behind it may only have moved on.
static void TellWrongOrder(const NeededRows& needed, const JsonNode& table) {
  // Called only after a row was found for each needed value, since `row` moves on here without
  // asking for the end.
  auto row = table.items.begin();
  for (auto& value : EnumEntries(needed.text, needed.first)) {
    if (!needed.isNeeded(value.value)) continue;
    auto* named = row->Find(needed.member);
    if (!named || !Names(named->text, value))
      return TellMistake(row->position, table.name + ": this is the place of " + value.name);
    ++row;
  }
}
static void TellMissingRows(const NeededRows& needed, const JsonNode& table) {
  // Such a list knows its rows by place alone, so only their number counts: with two items and
  // three needed values, the third value is missing. Values that aren't needed take no place.
  bool isInOrder = table.kind == JsonNode::List && !needed.member;
  std::size_t place = 0;
  std::string missing;
  for (auto& value : EnumEntries(needed.text, needed.first)) {
    if (!needed.isNeeded(value.value)) continue;
    if (isInOrder ? place++ < table.items.size() : HasRow(table, value, needed.member)) continue;
    missing += (missing.empty() ? "there is no row for " : ", ") + value.name;
  }
  if (!missing.empty()) TellMistake(table.position, (table.name.empty() ? "" : table.name + ": ") + missing);
  else if (needed.isInOrder) TellWrongOrder(needed, table);
}

// --- reading
class DataValue::Reader {
 public:
  explicit Reader(Source source) : source(source) {}

  std::optional<DataValue> Read(const TypeData& type, const JsonNode& node) {
    // Null leaves a member as it is. Only for a text does it mean something, namely an empty one.
    if (node.kind == JsonNode::Null && type.kind != TypeData::Text) return {};
    DataValue value;
    value.type = &type;
    value.position = node.position;
    try {
      Fill(value, node);
      if (source == Source::Content)
        for (int i = 0; i < type.neededCount; ++i) TellMissingRows(type.needed[i], node);
      return value;
    } catch (const std::exception& e) {
      TellMistake(node.position, (node.name.empty() ? "a value" : node.name) + ": " + e.what(),
                  source == Source::Content);
      // No value rather than an exception, so the record, list or map around it still reads its
      // other parts and tells their mistakes as well.
      return {};
    }
  }

 private:
  void Fill(DataValue& value, const JsonNode& node) {
    auto& type = *value.type;
    switch (type.kind) {
      case TypeData::Bool:
        if (node.kind == JsonNode::Number) value.bytes[0] = node.text != "0";
        else value.bytes[0] = Need(node, JsonNode::Switch, "true or false").text == "true";
        break;
      case TypeData::Int:
        PutInt(type, Need(node, JsonNode::Number, "a whole number").text, value.bytes);
        break;
      case TypeData::Float:
        Need(node, JsonNode::Number, "a number");
        if (type.size == sizeof(float)) PutFraction<float>(node.text, value.bytes);
        else PutFraction<double>(node.text, value.bytes);
        break;
      case TypeData::Enum:
        if (node.kind != JsonNode::Number) Need(node, JsonNode::Text, "a name");
        PutEnum(type, node, value.bytes);
        break;
      case TypeData::Text:
        value.form = Form::Text;
        if (node.kind != JsonNode::Null) value.text = Need(node, JsonNode::Text, "a text").text;
        break;
      case TypeData::Word:
        FillWord(value, Need(node, JsonNode::Text, "a text"));
        break;
      case TypeData::Class:
        // Such a class can be written as one word or spelled out by its members.
        if (node.kind == JsonNode::Text && type.fromText) FillWord(value, node);
        else FillRecord(value, node);
        break;
      case TypeData::List:
        FillList(value, Need(node, JsonNode::List, "a list"));
        break;
      case TypeData::Map:
        FillMap(value, Need(node, JsonNode::Record, "a record"));
        break;
      case TypeData::Reference:
        value.form = Form::Reference;
        value.text = Need(node, JsonNode::Text, "a path").text;
        break;
      case TypeData::Event:
        FillEvent(value, node);
        break;
      case TypeData::Void:
        throw Unfit("can't be set");
    }
  }

  static const JsonNode& Need(const JsonNode& node, JsonNode::Kind kind, const char* what) {
    if (node.kind != kind) throw Unfit(std::string("needs ") + what);
    return node;
  }

  // Some words only complain in the log, which nobody reads who checks content.
  static bool IsMissing(const TypeData& type, std::string_view text) {
    bool isChecked = MistakeCollector::IsThere() && World::IsThere();
    // Taken before isMissing runs, so that an error logged by it shows as a higher count
    // afterwards and makes the word a missing one.
    int errors = isChecked ? World::Now().errorCount : 0;
    return type.isMissing(text) || (isChecked && World::Now().errorCount > errors);
  }
  void FillWord(DataValue& value, const JsonNode& node) {
    auto& type = *value.type;
    bool isMissing = IsMissing(type, node.text);  // fails on a text that makes no sense
    if (source == Source::Content && isMissing) TellMistake(node.position, node.name + ": there is no " + node.text);
    // A small plain value is made once, here, and then only copied. The rest keep their text and
    // are made in place by each WriteTo, as a value that isn't plain can't be copied byte by byte.
    if (type.isPlain && type.size <= sizeof value.bytes) {
      type.fromText(value.bytes, node.text);
    } else {
      value.form = Form::Word;
      value.text = node.text;
    }
  }

  // Its members by their names, or all values in their order.
  void FillRecord(DataValue& value, const JsonNode& node) {
    auto& known = InfoOf(*value.type->info);
    value.form = Form::Record;
    for (auto& operation : known.operations) value.hasHook |= operation.name == "AfterReading";
    if (node.kind == JsonNode::List) {
      auto item = node.items.begin();
      for (auto& member : known.members)
        if (!member.shared && item != node.items.end()) AddMember(value, member, *item++);
      if (item != node.items.end()) throw Unfit("too many values");
      return;
    }
    auto* used = source == Source::Content ? node.Find("use") : nullptr;
    for (auto& item : Need(node, JsonNode::Record, "a record").items) {
      if (&item == used) continue;
      auto* member = known.FindMember(item.name);
      if (member && !member->shared && !member->type->isSpread) AddMember(value, *member, item);
      else if (source == Source::Content &&
               std::ranges::none_of(known.members, [&](auto& one) { return one.IsRow(item.name); }))
        TellMistake(item.position, known.name + " has no member " + item.name);
    }
    // A spread member gathers its rows from the record's own items. It is added even when there
    // are none, so that a table without a single row still tells which ones it needs.
    for (auto& member : known.members)
      if (member.type->isSpread) AddMember(value, member, RowsOf(member, node));
    // Comes last, since the record's own members must be complete before they are laid over those
    // of the file.
    if (used) TakeRestFrom(*used, value);
  }
  // What the record doesn't say itself stands in another file.
  void TakeRestFrom(const JsonNode& used, DataValue& value) {
    auto path = Need(used, JsonNode::Text, "a path").text + ".json";
    // If b.json uses c.json and that uses b.json again, the second b.json is already in `files`
    // and reading stops instead of going round forever. Two members side by side may use the same
    // file, because each use gets its own Reader with its own chain.
    if (std::ranges::count(files, path) > 0) throw Unfit(path + " uses itself");
    DataValue whole;
    whole.type = value.type;
    whole.position = value.position;
    Reader reader(source);
    reader.files = files;
    reader.files.push_back(path);
    reader.FillRecord(whole, JsonNode::Parse(ReadContent(path), "content/" + path));
    // The file is the ground and the record goes on top: with A 1 and B 2 in the file and B 3 in
    // the record, the result is A 1 and B 3.
    whole.Override(std::move(value));
    value = std::move(whole);
  }
  static JsonNode RowsOf(const MemberInfo& spread, const JsonNode& record) {
    JsonNode rows;
    rows.kind = JsonNode::Record;
    rows.position = record.position;
    rows.name = spread.name;
    for (auto& item : record.items) {
      if (!spread.IsRow(item.name)) continue;
      rows.items.push_back(item);
      // Cuts off the member's name and the one character behind it: after a name of 4 letters the
      // key starts at index 5.
      rows.items.back().name = item.name.substr(spread.name.size() + 1);
    }
    return rows;
  }
  void AddMember(DataValue& record, const MemberInfo& member, const JsonNode& node) {
    auto value = Read(*member.type, node);
    if (!value) return;
    // Counts from the record around it; WriteTo adds up the offsets level by level.
    value->offset = member.offset;
    record.parts.push_back(std::move(*value));
  }

  void FillList(DataValue& value, const JsonNode& node) {
    value.form = Form::List;
    auto& element = value.type->element();
    for (std::size_t i = 0; i < node.items.size(); ++i) {
      auto item = Read(element, node.items[i]);
      // An item that is null or doesn't fit still takes its place, or those behind it would move
      // up and the list would be shorter than its data.
      if (!item) item = Nothing(element);
      // With elements of 12 bytes the third item, i = 2, lies at 24.
      item->offset = std::ptrdiff_t(i * element.size);
      value.parts.push_back(std::move(*item));
    }
  }
  static DataValue Nothing(const TypeData& type) {  // leaves an item of a list as it is made
    DataValue nothing;
    nothing.type = &type;
    // A record without parts and without a hook writes nothing, whatever the type really is.
    nothing.form = Form::Record;
    return nothing;
  }

  void FillMap(DataValue& value, const JsonNode& node) {
    value.form = Form::Map;
    auto& keyType = value.type->key();
    for (auto& item : node.items) {
      // A key is only a name in JSON, so it gets a node of its own and is read by the same rules
      // as a value: for whole-number keys "3" becomes the number 3.
      JsonNode name;
      name.kind = keyType.kind == TypeData::Int ? JsonNode::Number : JsonNode::Text;
      name.position = item.position;
      name.text = item.name;
      if (keyType.kind == TypeData::Enum && ReadNumber<double>(item.name)) name.kind = JsonNode::Number;
      auto key = Read(keyType, name);
      // Read before the key is looked at, so that mistakes in both are told.
      auto entry = Read(value.type->element(), item);
      if (!key) continue;
      // WriteTo can hand over a key only as a text or as bytes.
      if (key->form != Form::Text && key->form != Form::Bytes) throw Unfit("can't have such keys");
      if (!entry) entry = Nothing(value.type->element());
      // Key and entry lie side by side, the key at the even index; WriteTo goes through them in
      // steps of two.
      value.parts.push_back(std::move(*key));
      value.parts.push_back(std::move(*entry));
    }
  }

  void FillEvent(DataValue& value, const JsonNode& node) {  // one call or a list of them
    value.form = Form::Event;
    auto add = [&](const JsonNode& call) {
      // Has no type and is never written itself: WriteTo passes its text and position on to Links.
      DataValue part;
      part.position = call.position;
      part.text = Need(call, JsonNode::Text, "a call").text;
      value.parts.push_back(std::move(part));
    };
    if (node.kind == JsonNode::List) std::for_each(node.items.begin(), node.items.end(), add);
    else add(node);
  }

  Source source;
  std::vector<std::string> files;  // that led here, each using the next
};

std::optional<DataValue> DataValue::Read(const TypeData& type, const JsonNode& node, Source source) {
  return Reader(source).Read(type, node);
}

// --- writing
void DataValue::WriteTo(void* whole, Links* links) const {
  void* place = static_cast<char*>(whole) + offset;
  switch (form) {
    case Form::Bytes:
      std::memcpy(place, bytes, type->size);
      break;
    case Form::Text:
      *static_cast<std::string*>(place) = text;
      break;
    case Form::Word:
      type->fromText(place, text);
      break;
    case Form::Record:
      for (auto& part : parts) part.WriteTo(place, links);
      // Comes after the parts, so the hook sees its record filled. Records inside it have run
      // their own hooks by then.
      if (hasHook) CallHooks(*type->info, place, "AfterReading");
      break;
    case Form::List: {
      // Asked for with the number of items before any is written, since their offsets count from
      // the first.
      void* first = type->items(place, std::ptrdiff_t(parts.size())).first;
      for (auto& part : parts) part.WriteTo(first, links);
      break;
    }
    case Form::Map:
      type->add(place, nullptr);
      for (std::size_t i = 0; i < parts.size(); i += 2) {
        auto& key = parts[i];
        const void* keyPlace = key.form == Form::Text ? static_cast<const void*>(&key.text) : key.bytes;
        // Each entry is written as soon as it is added, so no address has to last beyond the next
        // add.
        parts[i + 1].WriteTo(type->add(place, keyPlace), links);
      }
      break;
    case Form::Reference:
      // Without links, as in ReadRecords, references and events stay as they are.
      if (links) links->Refer(*type, place, text, position);
      break;
    case Form::Event:
      if (!links) break;
      for (auto& part : parts) links->Connect(*type, place, part.text, part.position);
      break;
  }
}

void DataValue::Override(DataValue later) {
  // Only two records are merged member by member. A list or a map is replaced as a whole.
  if (!IsRecord() || !later.IsRecord()) {
    *this = std::move(later);
    return;
  }
  for (auto& part : later.parts) {
    // Searched from the back, because of two parts for one member the later is written last and
    // wins. After "#FFF" and { "a": 0.5 } a further { "a": 0.2 } so finds the record and changes
    // that, and the word below it stays.
    auto same = std::find_if(parts.rbegin(), parts.rend(),
                             [&](auto& mine) { return mine.offset == part.offset && mine.type == part.type; });
    bool isChangeOfWhole = same != parts.rend() && part.IsRecord() && !same->IsRecord();  // "#FFF", then { "a": 0.5 }
    // Added behind the whole value that it changes: WriteTo goes in order, so the word sets
    // everything first and the record then only its own members.
    if (same == parts.rend() || isChangeOfWhole) parts.push_back(std::move(part));
    else same->Override(std::move(part));
  }
}
