#pragma once
// A record lists its members once, with FIELDS. Code that reads, writes or checks records gets this list as a
// `Type`. So it needs no templates, and does not include the files of the records.
//   struct MonsterData {
//     MonsterId m_id;
//     float m_maxHealth = 0;
//     FIELDS(m_id, m_maxHealth)
//   };
#include <cmath>
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

class SceneObject;
struct Type;

// A member of a record: its name, its address and its type.
struct Field {
  std::string_view name;
  void* at;
  const Type* type;
};
using SeeField = void (*)(void* context, const Field&);
using EnumNames = std::vector<std::pair<std::string_view, int>>;

// Describes a type: its kind, and functions for its values. Functions that the kind does not need are null.
struct Type {
  // clang-format off
  enum Kind {
    Bool, Byte, Int, Long, Float, Double,
    Text,       // std::string, or a class that derives from it
    Enum,       // an enumeration, stored as int
    Value,      // a class with parse() and print(), such as a colour or a curve
    List, Map, Nullable, Record,
    Reference,  // a Ref to a component or object in the scene
    Reserved,   // a value in a message that the game does not use: skipped when read, sent as nil
  };
  // clang-format on
  Kind kind;
  size_t size = 0;
  // The kind of thing that each value must name, such as "sprite". Empty: a value need not name anything.
  std::string_view names;
  const EnumNames* members = nullptr;  // only for Enum: the names of its members

  // Only types of the kind Value have parse() and print(). parse() returns false if the text is not valid.
  bool (*parse)(void* value, std::string_view) = nullptr;
  std::string (*print)(const void* value) = nullptr;
  // Says what a valid text is, such as "a whole number". An error message then ends with "a whole number
  // expected".
  std::string_view form = "another text";
  bool readsQuotes = false;  // if true, parse() gets the text with its quotes

  // Only for List, Map and Nullable: the type of the values in them.
  const Type* item = nullptr;
  const Type* key = nullptr;                        // only for Map: the type of its keys
  size_t (*count)(const void* list) = nullptr;      // returns the number of items; for a Nullable, 0 or 1
  void* (*at)(void* list, size_t index) = nullptr;  // returns the item of a List, or the value of a Nullable
  void* (*add)(void* list) = nullptr;  // adds an item to a List, or a value to a Nullable, and returns it
  // Only for List: reserves memory for `more` further items.
  void (*reserve)(void* list, size_t more) = nullptr;
  void (*clear)(void* list) = nullptr;
  // Only for Map: returns the value of this key. Creates it if the map does not have the key.
  void* (*put)(void* map, const void* key) = nullptr;
  void (*each)(void* map, void* context, void (*see)(void* context, const void* key, void* value)) = nullptr;

  // Only for Record: calls the given function for each field of the record, and passes `context` to it.
  void (*fields)(void* record, void* context, SeeField) = nullptr;
  // Names of the fields with which a record begins in content/. Only their values are written there, without
  // `name=`.
  std::string_view words;
  // Name of a list in the record. In content/, a line that does not begin with the name of a field is an item
  // of this list.
  std::string_view lines;
  // Called for each name=value pair that is no field of the record. Returns false if the record refuses the
  // pair.
  bool (*addExtraValue)(void* record, std::string_view name, std::string_view value) = nullptr;
  // Adds an object of the class `kind`, written `:kind` in content/, to the record. Returns the object, or
  // throws if there is no such class.
  Field (*addPart)(void* record, std::string_view kind) = nullptr;
  // Tells the record in which file and line it is written, for errors that are found only later.
  void (*setSource)(void* record, std::string fileAndLine) = nullptr;
  // Calls the record's sanitise(), which limits its values. For records from the network or stored files.
  void (*sanitise)(void* record) = nullptr;

  // Makes the reference point to the object or to its component. Returns false if the object has no such
  // component.
  bool (*bind)(void* reference, SceneObject*) = nullptr;
  // Only for Reference: returns the object to which it points; null if it is empty.
  SceneObject* (*target)(const void* reference) = nullptr;

  // Throws if the value is not allowed. The content check calls it when the value has been read completely.
  void (*check)(void* value) = nullptr;

  // Copies a value. Null for types such as lists and maps: their parts are copied one by one.
  void (*copy)(void* to, const void* from) = nullptr;

  // Blends two numbers, vectors, colours or rotations into `to`. `share` may be below 0 or above 1.
  void (*blend)(void* to, const void* from, const void* target, float share) = nullptr;
};

template <class T>
const Type& typeOf();
// FIELDS cannot list a plain std::string. Use a type that says what the text names, such as Sprite; otherwise
// use FreeText.
template <>
const Type& typeOf<std::string>() = delete;

struct FieldWalk {
  void* context;
  SeeField see;
  template <class T>
  void operator()(std::string_view name, T& member) const {
    see(context, {name, &member, &typeOf<T>()});
  }
};
// Calls f(const Field&) for each member that FIELDS lists, in that order.
template <class F>
void eachField(const Type& type, void* record, F&& f) {
  type.fields(record, &f, [](void* context, const Field& field) {
    (*static_cast<std::remove_reference_t<F>*>(context))(field);
  });
}

// Lists the members of a record. fields() is a template, so that only files that call it compile code for it.
// Therefore FIELDS does not work in a class inside a function: C++ allows no templates there.
#define FIELDS(...)                               \
  template <class Walk>                           \
  void fields([[maybe_unused]] const Walk& see) { \
    FIELDS_EACH(FIELDS_ONE, __VA_ARGS__)          \
  }
// FIELDS for a record whose base class has FIELDS, too. The members of the base class come first.
#define FIELDS_OF(Base, ...)             \
  template <class Walk>                  \
  void fields(const Walk& see) {         \
    Base::fields(see);                   \
    FIELDS_EACH(FIELDS_ONE, __VA_ARGS__) \
  }
#define WORDS(...) static constexpr std::string_view words = #__VA_ARGS__;
#define LINES(list) static constexpr std::string_view lines = #list;

// Defines an enumeration that knows the names of its members: ENUM(Look, Plain, Bold = 4). Inside a class,
// write ENUM_MEMBER.
#define ENUM(Name, ...) ENUM_DEFINED(inline, Name, __VA_ARGS__)
#define ENUM_MEMBER(Name, ...) ENUM_DEFINED(friend, Name, __VA_ARGS__)
#define ENUM_DEFINED(how, Name, ...)                   \
  enum class Name : int { __VA_ARGS__ };               \
  how const EnumNames& namesOf(Name) {                 \
    static const auto names = enumNames(#__VA_ARGS__); \
    return names;                                      \
  }
EnumNames enumNames(std::string_view declaration);
// Returns the name of the member with this value; empty if there is none.
std::string_view enumName(const EnumNames&, int value);
std::optional<int> enumValue(const EnumNames&, std::string_view name);
template <class E>
std::string_view nameOf(E value) {
  return enumName(namesOf(value), static_cast<int>(value));
}

// Says what a Name refers to: a Name<"sprite"> is the name of a sprite. The content check reports names that
// do not exist.
template <size_t N>
struct NameKind {
  char text[N];
  consteval NameKind(const char (&t)[N]) {
    for (size_t i = 0; i < N; ++i) text[i] = t[i];
  }
};
template <NameKind Kind>
struct Name : std::string {
  using std::string::string;
  Name() = default;
  Name(std::string text) : std::string(std::move(text)) {}
  Name(std::string_view text) : std::string(text) {}
  static constexpr std::string_view referencedKind() { return Kind.text; }
};
// The name of a row in a table: a RowOf<MonsterData> names one in the table MonsterData::table.
template <class Row>
struct RowOf : std::string {
  using std::string::string;
  RowOf() = default;
  RowOf(std::string text) : std::string(std::move(text)) {}
  RowOf(std::string_view text) : std::string(text) {}
  static constexpr std::string_view referencedKind() { return Row::table; }
};
using FreeText = Name<"">;  // any text, such as a record's own id
using Sprite = Name<"sprite">;
using TextKey = Name<"text">;
using SoundName = Name<"sound">;
using ResourcePath = Name<"resource">;
using StyleName = Name<"text style">;

struct Reserved {};

template <class T>
concept Blends = std::is_trivially_copyable_v<T> && !std::is_same_v<T, bool> && requires(T a, float share) {
  { a + (a - a) * share } -> std::convertible_to<T>;
};
template <class T>
concept Turns = requires(T a, float share) { slerp(a, a, share); };

template <class T>
concept HasFields = requires(T& t, const FieldWalk& see) { t.fields(see); };
// Whether a function outside the class, visitFields(T&, const FieldWalk&), lists the members of T in place of
// FIELDS.
template <class T>
concept HasOuterFields = requires(T& t, const FieldWalk& see) { visitFields(t, see); };
template <class T>
concept HasTextForm = requires(T& t, std::string_view text) {
  { t.parse(text) } -> std::same_as<bool>;
  { t.print() } -> std::convertible_to<std::string>;
};
// Whether T is stored like another type, but allows fewer values: a Share is a float from 0 to 1.
template <class T>
concept IsNarrow = requires { typename T::Narrows; };
template <class T>
concept PointsIntoScene = requires { typename T::Target; };

template <class T>
struct IsList : std::false_type {};
template <class T>
struct IsList<std::vector<T>> : std::true_type {};
template <class T>
struct IsMap : std::false_type {};
template <class K, class V>
struct IsMap<std::map<K, V>> : std::true_type {};
template <class T>
struct IsNullable : std::false_type {};
template <class T>
struct IsNullable<std::optional<T>> : std::true_type {};
template <class T>
struct IsNullable<std::unique_ptr<T>> : std::true_type {};

namespace types {
template <class T>
void blend(void* to, const void* from, const void* target, float share) {
  const T &a = *static_cast<const T*>(from), &b = *static_cast<const T*>(target);
  if constexpr (Turns<T>)
    *static_cast<T*>(to) = slerp(a, b, share);
  else if constexpr (std::is_integral_v<T>)
    *static_cast<T*>(to) = static_cast<T>(std::llround(a + (double(b) - double(a)) * share));
  else
    *static_cast<T*>(to) = static_cast<T>(a + (b - a) * share);
}

template <class T>
void copy(void* to, const void* from) {
  *static_cast<T*>(to) = *static_cast<const T*>(from);
}

template <class T>
void initListType(Type& t) {
  using Item = typename T::value_type;
  t.kind = Type::List;
  t.item = &typeOf<Item>();
  t.count = [](const void* l) { return static_cast<const T*>(l)->size(); };
  t.at = [](void* l, size_t i) -> void* { return &(*static_cast<T*>(l))[i]; };
  t.add = [](void* l) -> void* { return &static_cast<T*>(l)->emplace_back(); };
  t.reserve = [](void* l, size_t more) {
    auto& list = *static_cast<T*>(l);
    list.reserve(list.size() + more);
  };
  t.clear = [](void* l) { static_cast<T*>(l)->clear(); };
}

template <class T>
void initMapType(Type& t) {
  t.kind = Type::Map;
  t.key = &typeOf<typename T::key_type>();
  t.item = &typeOf<typename T::mapped_type>();
  t.count = [](const void* m) { return static_cast<const T*>(m)->size(); };
  t.put = [](void* m, const void* key) -> void* {
    return &(*static_cast<T*>(m))[*static_cast<const typename T::key_type*>(key)];
  };
  t.each = [](void* m, void* context, void (*see)(void*, const void*, void*)) {
    for (auto& [key, value] : *static_cast<T*>(m)) see(context, &key, &value);
  };
  t.clear = [](void* m) { static_cast<T*>(m)->clear(); };
}

template <class T>
void initNullableType(Type& t) {
  using Item = std::remove_cvref_t<decltype(*std::declval<T&>())>;
  t.kind = Type::Nullable;
  if constexpr (std::is_same_v<Item, std::string>) {
    static const Type text{.kind = Type::Text, .size = sizeof(Item), .names = {}, .copy = copy<Item>};
    t.item = &text;
  } else {
    t.item = &typeOf<Item>();
  }
  t.count = [](const void* n) { return size_t(bool(*static_cast<const T*>(n))); };
  t.at = [](void* n, size_t) -> void* { return &**static_cast<T*>(n); };
  t.add = [](void* n) -> void* {
    if constexpr (requires(T& o) { o.emplace(); })
      return &static_cast<T*>(n)->emplace();
    else
      return (*static_cast<T*>(n) = std::make_unique<Item>()).get();
  };
  t.clear = [](void* n) { static_cast<T*>(n)->reset(); };
}

template <class T>
void initRecordType(Type& t) {
  t.kind = Type::Record;
  t.fields = [](void* record, void* context, SeeField see) {
    if constexpr (HasFields<T>)
      static_cast<T*>(record)->fields(FieldWalk{context, see});
    else
      visitFields(*static_cast<T*>(record), FieldWalk{context, see});
  };
  if constexpr (requires { T::words; }) t.words = T::words;
  if constexpr (requires { T::lines; }) t.lines = T::lines;
  if constexpr (requires(T& r) { r.sanitise(); }) {
    t.sanitise = [](void* r) { static_cast<T*>(r)->sanitise(); };
  }
  if constexpr (requires(T& r) { r.addExtraValue("", ""); }) {
    t.addExtraValue = [](void* r, std::string_view name, std::string_view value) {
      return static_cast<T*>(r)->addExtraValue(name, value);
    };
  }
  if constexpr (requires(T& r) { r.setSource(""); }) {
    t.setSource = [](void* r, std::string place) { static_cast<T*>(r)->setSource(std::move(place)); };
  }
  if constexpr (requires(T& r) { r.addPart(""); }) {
    t.addPart = [](void* r, std::string_view kind) -> Field { return static_cast<T*>(r)->addPart(kind); };
  }
}
}  // namespace types

template <class T>
const Type& typeOf() {
  static const Type type = [] {
    Type t{};
    t.size = sizeof(T);
    if constexpr (IsNarrow<T>)
      t = typeOf<typename T::Narrows>();
    else if constexpr (std::is_same_v<T, bool>)
      t.kind = Type::Bool;
    else if constexpr (std::is_same_v<T, uint8_t>)
      t.kind = Type::Byte;
    else if constexpr (std::is_same_v<T, int32_t>)
      t.kind = Type::Int;
    else if constexpr (std::is_same_v<T, int64_t>)
      t.kind = Type::Long;
    else if constexpr (std::is_same_v<T, float>)
      t.kind = Type::Float;
    else if constexpr (std::is_same_v<T, double>)
      t.kind = Type::Double;
    else if constexpr (std::is_same_v<T, Reserved>)
      t.kind = Type::Reserved;
    else if constexpr (std::is_enum_v<T>) {
      t.kind = Type::Enum;
      t.members = &namesOf(T{});
    } else if constexpr (std::is_base_of_v<std::string, T>) {
      t.kind = Type::Text;
      t.names = T::referencedKind();
    } else if constexpr (IsList<T>::value)
      types::initListType<T>(t);
    else if constexpr (IsMap<T>::value)
      types::initMapType<T>(t);
    else if constexpr (IsNullable<T>::value)
      types::initNullableType<T>(t);
    else if constexpr (PointsIntoScene<T>) {
      t.kind = Type::Reference;
      t.bind = [](void* reference, SceneObject* object) {
        return bindTo(*static_cast<T*>(reference), object);
      };
      t.target = [](const void* reference) { return objectOf(*static_cast<const T*>(reference)); };
    } else if constexpr (HasTextForm<T>) {
      t.kind = Type::Value;
      t.parse = [](void* value, std::string_view text) { return static_cast<T*>(value)->parse(text); };
      t.print = [](const void* value) -> std::string { return static_cast<const T*>(value)->print(); };
      if constexpr (requires { T::form; }) t.form = T::form;
      if constexpr (requires { T::readsQuotes; }) t.readsQuotes = T::readsQuotes;
      if constexpr (requires { T::referencedKind(); }) t.names = T::referencedKind();
      // Some values, such as a Call, must know which object they belong to.
      if constexpr (requires(T& value, SceneObject* object) { bindTo(value, object); }) {
        t.bind = [](void* value, SceneObject* object) { return bindTo(*static_cast<T*>(value), object); };
      }
    } else {
      static_assert(HasFields<T> || HasOuterFields<T>, "a field of this type needs FIELDS");
      types::initRecordType<T>(t);
    }
    if constexpr (requires(T& value) { value.checkContent(); }) {
      t.check = [](void* value) { static_cast<T*>(value)->checkContent(); };
    }
    if constexpr (IsNarrow<T>) return t;
    if constexpr (Blends<T> || Turns<T>) t.blend = types::blend<T>;
    if constexpr (std::is_trivially_copyable_v<T> || std::is_base_of_v<std::string, T> || HasTextForm<T>) {
      t.copy = types::copy<T>;
    }
    return t;
  }();
  return type;
}

// Helpers for FIELDS_EACH, which calls a macro for each argument: FIELDS_EACH(M, a, b) is M(a) M(b).
#define FIELDS_PARENS ()
#define FIELDS_E0(...) FIELDS_E1(FIELDS_E1(FIELDS_E1(FIELDS_E1(__VA_ARGS__))))
#define FIELDS_E1(...) FIELDS_E2(FIELDS_E2(FIELDS_E2(FIELDS_E2(__VA_ARGS__))))
#define FIELDS_E2(...) FIELDS_E3(FIELDS_E3(FIELDS_E3(FIELDS_E3(__VA_ARGS__))))
#define FIELDS_E3(...) FIELDS_E4(FIELDS_E4(FIELDS_E4(FIELDS_E4(__VA_ARGS__))))
#define FIELDS_E4(...) __VA_ARGS__
#define FIELDS_EACH(m, ...) __VA_OPT__(FIELDS_E0(FIELDS_STEP(m, __VA_ARGS__)))
#define FIELDS_STEP(m, a, ...) m(a) __VA_OPT__(FIELDS_AGAIN FIELDS_PARENS(m, __VA_ARGS__))
#define FIELDS_AGAIN() FIELDS_STEP
#define FIELDS_ONE(member) see(#member, member);
