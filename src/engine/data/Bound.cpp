/*
 * Finds members and operations of living objects by a written path, to read, write or call them as
 * text or numbers. BoundWay turns the path into a type, an owner and the names that are left.
 * BoundMember works out as much of the place as can't move and walks the rest at each access;
 * BoundCall keeps an operation with its arguments already converted. Values behind functions are
 * changed in a copy, so a write has to run Find, change the spot and then PutBack.
 */
#include "engine/data/Bound.h"

#include "engine/Component.h"
#include "engine/Scenes.h"
#include "engine/Service.h"
#include "engine/data/Description.h"
#include "engine/world/World.h"

DESCRIBE(Object, Name, Tag, Layer, SetActive, IsActive, IsActiveInTree)

static std::runtime_error Missing(const char* what, std::string_view name) {
  return std::runtime_error("there is no " + std::string(what) + ' ' + std::string(name));
}

// --- what objects keep behind functions
struct ObjectProperty {
  std::string_view name;
  const TypeData& type;
  // Both work on a whole value of the property's type: get fills the memory it is given, set reads
  // from it. There is no address inside the object to write to.
  void (*get)(const Object& object, void* value);
  void (*set)(Object& object, const void* value);
};
template <class T, auto Get, auto Set> static ObjectProperty Property(std::string_view name) {
  return {name, TypeOf<T>::Get(), [](const Object& object, void* value) { *static_cast<T*>(value) = (object.*Get)(); },
          [](Object& object, const void* value) { (object.*Set)(*static_cast<const T*>(value)); }};
}
static const ObjectProperty* FindProperty(std::string_view name) {
  static const ObjectProperty all[] = {
      Property<Vector2, &Object::LocalPosition, &Object::SetLocalPosition>("Position"),
      Property<float, &Object::LocalRotation, &Object::SetLocalRotation>("Rotation"),
      Property<Vector2, &Object::LocalScale, &Object::SetLocalScale>("Scale"),
      Property<bool, &Object::IsActive, &Object::SetActive>("Active"),
  };
  for (auto& property : all)
    if (property.name == name) return &property;
  return nullptr;
}

// --- the way to the owner
static std::string_view TakeUntil(std::string_view& text, char end) {  // and the end itself
  // Without the end sign, all is taken and the text is left empty: "Shop.Coins" gives "Shop" and
  // leaves "Coins", which then gives "Coins" and leaves nothing.
  auto length = std::min(text.find(end), text.size());
  auto taken = text.substr(0, length);
  text.remove_prefix(std::min(length + 1, text.size()));
  return taken;
}

Object* ObjectAt(Object* from, std::string_view path) {
  Ref<Object> at = from;
  // An empty path gives the start itself. A step that leads nowhere ends the walk with null, so
  // callers have to check.
  while (at && !path.empty()) {
    auto name = TakeUntil(path, '/');
    if (name == "..") at = at->Parent();
    else if (name != ".") at = at->Child(name);
  }
  return at.Get();
}

// Goes depth first: the whole branch of one child is searched before the next child.
static Component* FindBelow(const Object& object, const std::type_info& wanted) {  // on itself first
  for (auto* component : object.RawComponents())
    if (CastTo(component, wanted)) return component;
  for (auto* child : object.RawChildren())
    if (auto* found = FindBelow(*child, wanted)) return found;
  return nullptr;
}

struct BoundWay {  // "Shop/Button.IsUsable" leads to an owner, and on to IsUsable
  enum class Look { Everywhere, InTree };
  BoundWay(std::string_view path, Object* from, Look look = Look::Everywhere) {
    // The last slash parts the object from the rest, so names of objects before it may contain
    // dots.
    auto slash = path.rfind('/');
    bool hasObject = slash != path.npos;
    Object* object = from;
    if (hasObject) {
      object = FindObject(path.substr(0, slash), from);
      // A path that climbs out above the root of the tree can't be judged from inside it, so it is
      // no mistake here. The owner then stays null, but the type is still known.
      bool isOutside = look == Look::InTree && LeavesTree(path, from);
      if (!object && !isOutside) throw Missing("object", path.substr(0, slash));
      path.remove_prefix(slash + 1);
    }
    rest = path;
    auto name = TakeUntil(rest, '.');
    auto* described = FindType(name);
    if (!described) {  // a member of the object itself
      // The name is no described type, so it belongs to the rest again: "Shop/Position" leads to
      // the object Shop with "Position" left over.
      rest = path;
      type = &typeid(Object);
      owner = object;
      // With neither a slash nor a start there is no object that could have such a member, so the
      // name can only have been meant as a class.
      if (!hasObject && !object) throw Missing("class", name);
      return;
    }
    type = described->info;
    if (!hasObject && !IsService()) owner = FindNearest(from);
    else if (object) owner = FindBelow(*object, *type);
    if (hasObject && object && !owner) throw Missing("component", name);
    // This may make the service, so merely looking up a path can start one. InTree keeps clear of
    // that.
    if (!owner && look == Look::Everywhere) owner = FindService();
  }
  // Not part of the constructor, because whether an owner is needed shows only once the member or
  // operation is found and turns out not to be static.
  void NeedOwner() const {
    if (!owner) throw Missing("living", InfoOf(*type).name);
  }

  const std::type_info* type;
  Entity* owner = nullptr;  // static members do without
  std::string_view rest;

 private:
  static Object* FindObject(std::string_view path, Object* from) {
    if (from) return ObjectAt(from, path);
    return ObjectAt(Scenes::Find(TakeUntil(path, '/')).Get(), path);
  }
  static bool LeavesTree(std::string_view path, Object* from) {
    Ref<Object> at = from;
    while (at && path.starts_with("../")) at = at->Parent(), path.remove_prefix(3);
    return !at;
  }
  Entity* FindNearest(Object* from) const {
    // Searches all below the start, then all below its parent, and so on outwards, so the match in
    // the smallest surrounding branch wins. Without a start it begins at the root of all scenes.
    for (Ref<Object> around = from ? from : Scenes::Root().Get(); around; around = around->Parent())
      if (auto* found = FindBelow(*around, *type)) return found;
    return nullptr;
  }
  bool IsService() const { return IsKindOf(*type, typeid(Entity)) && !IsKindOf(*type, typeid(Component)); }
  Entity* FindService() const {
    if (!IsService()) return nullptr;
    if (auto* living = LivingService(*type)) return living;
    return KeepService(MakeService(*type));
  }
};

// --- texts, which need no quotes here
static std::string ReadText(const TypeData& type, void* value) {
  switch (type.kind) {
    case TypeData::Text:
      return *static_cast<std::string*>(value);
    case TypeData::Word:
      return type.toText(value);
    case TypeData::Reference:
      return NameOf(type.referred(value));
    case TypeData::Enum:
      return EnumName(type.text, type.firstValue, std::stoi(ToJson(value, type)));
    default:
      return ToJson(value, type);
  }
}

static DataValue ValueOfText(const TypeData& type, std::string_view text) {
  JsonNode node;
  node.kind = JsonNode::Text;
  node.text = text;
  bool isNumber = !text.empty() && text.find_first_not_of("-0123456789") == text.npos;
  // These kinds take the text as it stands; others are parsed as JSON. So 5 stays a text for a
  // text member and becomes a number for an int, while an enum takes either its name or its
  // number.
  bool isWritten = type.kind == TypeData::Text || type.kind == TypeData::Word ||
                   (type.kind == TypeData::Enum && !isNumber) || (type.kind == TypeData::Class && type.fromText);
  std::optional<DataValue> value;
  MistakeCollector collector;
  try {
    value = DataValue::Read(type, isWritten ? node : JsonNode::Parse(text, ""), DataValue::Source::Content);
  } catch (const std::exception&) {  // it isn't JSON either
  }
  // A text can fail in two ways, by an exception or by a mistake that was merely collected. Both
  // must be checked, or a half-read value would pass.
  if (!value || !collector.mistakes.empty()) throw std::runtime_error('"' + std::string(text) + "\" doesn't fit");
  return std::move(*value);
}

// --- members
union BoundMember::Copy {  // what isn't kept anywhere as it is read
  // Has to hold the largest type in FindProperty, now Vector2; float and bool fit as well. A
  // larger one would be written past the end by its getter.
  Vector2 property{};
  int count;
};

BoundMember::BoundMember(std::string_view quoted, Object* from) {
  std::string path(quoted);
  std::erase(path, '"');
  BoundWay way(path, from);
  owner = way.owner;
  auto names = way.rest;
  auto first = TakeUntil(names, '.');
  if (way.type == &typeid(Object) && (property = FindProperty(first))) {
    type = &property->type;
  } else {
    // Asks for the owner's real class, not the one in the path, so members of a derived class are
    // found too.
    auto* member = InfoOf(way.owner ? typeid(*way.owner) : *way.type).FindMember(first);
    if (!member) throw Missing("member", path);
    isShared = member->shared;
    if (!isShared) way.NeedOwner();
    // The cast to void gives the start of the complete object, from which the offsets of its real
    // class count. A plain pointer to Entity may lie elsewhere in it.
    whole = isShared ? member->shared : dynamic_cast<void*>(way.owner);
    offset = isShared ? 0 : member->offset;
    type = member->type;
  }
  // Records inside records lie at fixed distances, so their offsets are added up once: 16 for the
  // record and 8 for its field make 24. From the first list, map or reference on, places can
  // change, and the names are kept for Find.
  while (!names.empty() && type->kind == TypeData::Class) {
    auto* member = InfoOf(*type->info).FindMember(TakeUntil(names, '.'));
    if (!member) throw Missing("member", path);
    offset += member->offset;
    type = member->type;
  }
  while (!names.empty()) moving.emplace_back(TakeUntil(names, '.'));
}

BoundMember::Spot BoundMember::Step(Spot from, const std::string& name, Copy& copy) {
  auto& [type, place] = from;
  if (type->kind == TypeData::Class) {
    if (auto* member = InfoOf(*type->info).FindMember(name)) return {member->type, member->In(place)};
  } else if (type->kind == TypeData::Reference) {
    auto* entity = type->referred(place);
    if (!entity) throw std::runtime_error("nothing is referred to before " + name);
    // Again by the real class of what is referred to, which may be another one at the next access.
    if (auto* member = InfoOf(typeid(*entity)).FindMember(name))
      return {member->type, member->In(dynamic_cast<void*>(entity))};
  } else if (type->kind == TypeData::List) {
    auto items = type->items(place, -1);
    auto number = std::size_t(std::atoi(name.c_str()));
    // The number lives in the copy, not in the list; the spot is valid as long as the caller's
    // Copy.
    if (name == "Count") return copy.count = int(items.count), Spot{&TypeOf<int>::Get(), &copy.count};
    if (std::isdigit(name[0]) && number < items.count)
      return {&type->element(), static_cast<char*>(items.first) + number * type->element().size};
    // With a single record in Prices, "Prices.Amount" means the same as "Prices.0.Amount". With
    // two or more, the number is required.
    if (items.count == 1 && type->element().kind == TypeData::Class)  // its number needn't be said
      return Step({&type->element(), items.first}, name, copy);
  } else if (type->kind == TypeData::Map) {
    int count = 0;
    void* found = nullptr;
    type->visit(place, [&](const void* key, void* value) {
      ++count;
      // Keys are compared as the text they read as, so an enum key is found by its name.
      if (ReadText(type->key(), const_cast<void*>(key)) == name) found = value;
    });
    if (found) return {&type->element(), found};
    // Comes after the search, so a key that is itself called Count goes before the number of
    // entries.
    if (name == "Count") return copy.count = count, Spot{&TypeOf<int>::Get(), &copy.count};
  }
  throw Missing("member", name);
}

BoundMember::Spot BoundMember::Find(Copy& copy) const {
  Spot spot{type, static_cast<char*>(whole) + offset};
  // A property is fetched afresh into the caller's copy, and the offset then counts from the start
  // of that copy. The spot must not outlive it.
  if (property) {
    property->get(static_cast<const Object&>(*owner), &copy);
    spot.place = reinterpret_cast<char*>(&copy) + offset;
  }
  for (auto& name : moving) spot = Step(spot, name, copy);
  return spot;
}
// Hands the whole property back, including the parts that weren't changed. Without this call after
// a write, the change would be lost with the copy.
void BoundMember::PutBack(const Copy& copy) const {
  if (property) property->set(static_cast<Object&>(*owner), &copy);
}

template <class T> static void Put(T value, void* place) { std::memcpy(place, &value, sizeof value); }
static void SetNumber(const TypeData& type, void* place, float number) {
  if (type.kind == TypeData::Float) return type.size == sizeof(float) ? Put(number, place) : Put(double(number), place);
  if (type.kind == TypeData::Bool) return Put(number > 0.5f, place);
  if (type.kind == TypeData::Class) {
    // All members of a record get the same number, nested ones too: 2 makes a record of two floats
    // (2, 2). GetNumber reads just the first of them.
    for (auto& member : InfoOf(*type.info).members) SetNumber(*member.type, member.In(place), number);
    return;
  }
  // Whole numbers are rounded, halves away from zero: 2.5 becomes 3 and -2.5 becomes -3. Going
  // through text leaves the size of the integer to its type.
  ValueOfText(type, std::to_string(std::lround(number))).WriteTo(place);
}
static float GetNumber(const TypeData& type, void* place) {
  if (type.kind == TypeData::Float)
    return type.size == sizeof(float) ? *static_cast<float*>(place) : float(*static_cast<double*>(place));
  if (type.kind == TypeData::Bool) return *static_cast<bool*>(place);
  // Passes through a float, so whole numbers beyond 16777216 may come back rounded.
  if (type.kind == TypeData::Int || type.kind == TypeData::Enum) return std::stof(ToJson(place, type));
  if (type.kind == TypeData::Class && !InfoOf(*type.info).members.empty()) {
    auto& first = InfoOf(*type.info).members[0];
    return GetNumber(*first.type, first.In(place));
  }
  throw std::runtime_error("this is no number");
}

float BoundMember::Get() const {
  // When IsThere says no, reading gives 0 or an empty text and writing does nothing, here and in
  // the methods below; none of them throws for it.
  if (!IsThere()) return 0;
  Copy copy;
  auto spot = Find(copy);
  return GetNumber(*spot.type, spot.place);
}
void BoundMember::Set(float number) const {
  if (!IsThere()) return;
  Copy copy;
  auto spot = Find(copy);
  SetNumber(*spot.type, spot.place, number);
  PutBack(copy);
}
std::string BoundMember::Read() const {
  if (!IsThere()) return "";
  Copy copy;
  auto spot = Find(copy);
  return ReadText(*spot.type, spot.place);
}
void BoundMember::Write(std::string_view text) const {
  if (!IsThere()) return;
  Copy copy;
  auto spot = Find(copy);
  ValueOfText(*spot.type, text).WriteTo(spot.place);
  PutBack(copy);
}

Entity* BoundMember::Referred() const {
  if (!IsThere()) return nullptr;
  Copy copy;
  auto spot = Find(copy);
  return spot.type->kind == TypeData::Reference ? spot.type->referred(spot.place) : nullptr;
}

Ref<Object> ObjectIn(std::string_view memberPath) {
  // A name without a dot can't lead to a member. Errors on the way also give an empty Ref, so the
  // caller decides whether that is a mistake.
  if (memberPath.find('.') == memberPath.npos) return {};
  try {
    auto* referred = BoundMember(memberPath).Referred();
    auto* component = dynamic_cast<Component*>(referred);
    return component ? component->object : Ref(dynamic_cast<Object*>(referred));
  } catch (const std::exception&) {
    return {};
  }
}

// --- operations
// Apart by spaces, but for those in quotes. A record stands in single ones: Shop.Sell '{"price": 5}'.
static std::vector<std::string> WordsOf(std::string_view line) {
  std::vector<std::string> words;
  bool isInWord = false;
  char quote = 0;  // that is open
  for (char letter : line) {
    if (letter == ' ' && !quote) {
      isInWord = false;
      continue;
    }
    // The word begins before its quote is dropped, so a pair of quotes with nothing between gives
    // an empty word, which is a valid argument.
    bool isFirst = !std::exchange(isInWord, true);
    if (isFirst) words.emplace_back();
    // Double quotes open anywhere, single ones only at the start of a word, so don't keeps its
    // apostrophe. Inside one kind the other is an ordinary letter, which lets JSON stand in single
    // quotes.
    bool opens = !quote && (letter == '"' || (letter == '\'' && isFirst));
    if (opens) quote = letter;
    else if (letter == quote) quote = 0;
    else words.back() += letter;
  }
  // Callers use the first word unasked, so even an empty line has to give one.
  if (words.empty()) words.emplace_back();
  return words;
}

// An object is given by its name or by a member that refers to it, and looked for when the call is made.
static const TypeData& WrittenAs(const TypeData& type) {
  return type.kind == TypeData::Reference ? TypeOf<std::string>::Get() : type;
}

BoundCall::BoundCall(const BoundWay& way, const std::vector<std::string>& words)
    : owner(way.owner), operation(InfoOf(way.owner ? typeid(*way.owner) : *way.type).FindOperation(way.rest)) {
  if (!operation) throw Missing("operation", words[0]);
  // Fewer words than parameters are fine, more are not. Converting them here lets a wrong argument
  // fail when the call is bound rather than when it is made.
  if (int(words.size()) - 1 > operation->signature->count) throw std::runtime_error(words[0] + " takes less");
  for (std::size_t i = 1; i < words.size(); ++i)
    arguments.push_back(ValueOfText(WrittenAs(operation->signature->parameters[i - 1]()), words[i]));
}
BoundCall::BoundCall(std::string_view line, Object* from) {
  auto words = WordsOf(line);
  BoundWay way(words[0], from);
  *this = BoundCall(way, words);
  // Asked here and not in the shared constructor, since Check has to accept a way whose owner lies
  // outside its tree.
  if (!operation->isStatic) way.NeedOwner();
}
void BoundCall::Check(std::string_view line, Object& from) {
  auto words = WordsOf(line);
  // Builds the call and throws it away: names, number and form of the arguments are tested, but
  // nothing runs and no service is made.
  BoundCall(BoundWay(words[0], &from, BoundWay::Look::InTree), words);
}

std::string BoundCall::Call() const {
  struct Answering : Caller {
    void GiveArgument(int number, const TypeData& type, void* value) override {
      // A parameter without a word keeps the value it came with.
      if (number >= int(arguments.size())) return;
      if (type.kind != TypeData::Reference) return arguments[number].WriteTo(value);
      std::string name;
      arguments[number].WriteTo(&name);
      // An object of that name goes before a member path. An empty name passes on a null
      // reference; another that leads nowhere fails.
      auto object = Scenes::Find(name);
      if (!object) object = ObjectIn(name);
      if (!object && !name.empty()) throw Missing("object", name);
      type.refer(value, object.Get());
    }
    void TakeAnswer(const TypeData& type, void* value) override {
      // A routine is handed to the component to run, and the answer stays empty. The types are
      // compared by address, which relies on TypeOf giving the same record each time.
      if (&type == &TypeOf<Routine>::Get())
        dynamic_cast<Component&>(*owner).Run(std::move(*static_cast<Routine*>(value)));
      else if (type.kind != TypeData::Void) answer = ReadText(type, value);
    }
    Answering(const std::vector<DataValue>& arguments, Ref<Entity> owner) : arguments(arguments), owner(owner) {}
    const std::vector<DataValue>& arguments;
    Ref<Entity> owner;
    std::string answer;
  } caller(arguments, owner);
  // Needs the start of the complete object, as members do. An operation that isn't static is left
  // out when there is no owner, and the answer is empty.
  if (owner) operation->Call(dynamic_cast<void*>(owner.Get()), caller);
  else if (operation->isStatic) operation->Call(nullptr, caller);
  return caller.answer;
}

// --- in one go
std::string ReadMember(std::string_view path, Object* from) { return BoundMember(path, from).Read(); }
void WriteMember(std::string_view path, std::string_view text, Object* from) { BoundMember(path, from).Write(text); }
std::string CallOperation(std::string_view line, Object* from) { return BoundCall(line, from).Call(); }
