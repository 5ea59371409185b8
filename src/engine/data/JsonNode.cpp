/*
 * Builds a tree of nodes that know their file and line, by letting the nlohmann parser report what
 * it meets instead of making its own values. Parse sets up one line count: the iterators raise it
 * while the parser reads, and TreeMaker copies it into each node it adds. Text that can't be
 * parsed ends in an exception that begins with the position. Mistakes that are found later in the
 * data go through TellMistake to the innermost living collector, or to the log if there is none.
 */
#include "engine/data/JsonNode.h"

#include <nlohmann/json.hpp>
#include <set>

#include "engine/Log.h"

using Json = nlohmann::json;

std::string FilePosition::ToText() const { return Format("{0}:{1}", file ? *file : "", line); }

const JsonNode* JsonNode::Find(std::string_view wanted) const {
  for (auto& item : items)
    if (item.name == wanted) return &item;
  return nullptr;
}

// Goes through a text and counts its lines. The parser reads one letter ahead, so the end of a line counts with the
// letter after it.
struct CountingIterator {
  using iterator_category = std::input_iterator_tag;
  using value_type = char;
  using difference_type = std::ptrdiff_t;
  using pointer = const char*;
  using reference = const char&;

  const char* at;
  // A pointer, like the flag below, so that copies of the iterator go on with the same count.
  int* line;
  bool* isAtEnd;

  reference operator*() const { return *at; }
  // In "12\n3" the step over the line's end only sets the flag, and the step over "3" raises the
  // count. So 12, which the parser finishes by reading the line's end, still gets its own line.
  CountingIterator& operator++() {
    *line += *isAtEnd;
    *isAtEnd = *at == '\n';
    ++at;
    return *this;
  }
  bool operator==(const CountingIterator& other) const { return at == other.at; }
  bool operator!=(const CountingIterator& other) const { return at != other.at; }
};

class TreeMaker : public nlohmann::json_sax<Json> {  // the parser tells it what it meets
 public:
  TreeMaker(JsonNode& root, const std::string* file, const int& line) : root(root), file(file), line(line) {}

  bool null() override { return Add(JsonNode::Null, ""); }
  bool boolean(bool value) override { return Add(JsonNode::Switch, value ? "true" : "false"); }
  bool number_integer(number_integer_t value) override { return Add(JsonNode::Number, std::to_string(value)); }
  bool number_unsigned(number_unsigned_t value) override { return Add(JsonNode::Number, std::to_string(value)); }
  // Keeps the written digits, so "0.10" isn't rounded or shortened.
  bool number_float(number_float_t, const string_t& written) override { return Add(JsonNode::Number, written); }
  bool string(string_t& value) override { return Add(JsonNode::Text, std::move(value)); }
  bool binary(binary_t&) override { return false; }
  bool start_array(std::size_t) override { return Open(JsonNode::List); }
  bool start_object(std::size_t) override { return Open(JsonNode::Record); }
  bool end_array() override { return Close(); }
  bool end_object() override { return Close(); }
  bool key(string_t& value) override {
    name = std::move(value);
    return true;
  }
  // Throws instead of returning false, so Parse needs no look at the result of sax_parse.
  bool parse_error(std::size_t, const std::string&, const nlohmann::detail::exception& error) override {
    throw std::runtime_error(FilePosition{file, line}.ToText() + ": " + error.what());
  }

 private:
  bool Add(JsonNode::Kind kind, std::string text) {
    JsonNode node;
    node.kind = kind;
    node.position = {file, line};
    node.name = std::move(name);
    node.text = std::move(text);
    // A moved string may hold anything. Without this, items of a list could carry the name of an
    // earlier member.
    name.clear();
    if (open.empty()) root = std::move(node);
    else open.back()->items.push_back(std::move(node));
    return true;
  }
  bool Open(JsonNode::Kind kind) {
    constexpr std::size_t most = 100;
    if (open.size() == most) throw std::runtime_error(FilePosition{file, line}.ToText() + ": too deep");
    Add(kind, "");
    // Taken after Add, because push_back may move the items before it; none of those is open any
    // more.
    open.push_back(open.empty() ? &root : &open.back()->items.back());
    return true;
  }
  bool Close() {
    open.pop_back();
    return true;
  }

  JsonNode& root;
  const std::string* file;
  const int& line;
  std::string name;
  std::vector<JsonNode*> open;  // from the root to where the parser is; only the last one grows
};

JsonNode JsonNode::Parse(std::string_view json, std::string_view file) {
  // A set never moves its strings, so the pointer in each position stays good while more files are
  // added.
  static std::set<std::string, std::less<>> files;  // positions refer to their names for ever
  auto known = files.find(file);
  if (known == files.end()) known = files.emplace(file).first;

  int line = 1;
  bool isAtEnd = false;
  CountingIterator begin{json.data(), &line, &isAtEnd}, end{json.data() + json.size(), &line, &isAtEnd};
  JsonNode root;
  TreeMaker maker(root, &*known, line);
  constexpr bool isWhole = true, allowsComments = true;
  Json::sax_parse(begin, end, &maker, nlohmann::detail::input_format_t::json, isWhole, allowsComments);
  return root;
}

// --- mistakes
static MistakeCollector* collector = nullptr;
// Collectors nest: each remembers the one before and puts it back at its end, so they have to end
// in reverse order, as local variables do.
MistakeCollector::MistakeCollector() : before(std::exchange(collector, this)) {}
MistakeCollector::~MistakeCollector() { collector = before; }
bool MistakeCollector::IsThere() { return collector; }

void TellMistake(FilePosition position, const std::string& what, bool isOurs) {
  auto text = position.file ? position.ToText() + ": " + what : what;
  if (collector) collector->mistakes.push_back(std::move(text));
  else if (isOurs) Log::Error("{0}", text);
  else Log::Warning("{0}", text);
}
