#include "engine/content/reader.h"

#include <algorithm>

#include "engine/content/did_you_mean.h"
#include "engine/content/object_path.h"
#include "engine/fields/numbers.h"

// The fields of a record that is being read. Also knows which field a value without a name belongs to.
class Reader::Fields {
 public:
  Fields(void* record, const Type& type, std::string_view words)
      : record(record), type(type), m_words(splitList(words)) {
    m_all.reserve(16);  // enough for most records
    collectFields();
    for (auto& word : m_words) word.remove_prefix(std::min(word.find_first_not_of(" \n"), word.size()));
    std::erase(m_words, "");
  }

  const Field* find(std::string_view name) {
    if (m_mayHaveChanged) collectFields();
    return findCollected(name);
  }
  // Call this after a field was read: its value can decide which other fields the record has, as an action's
  // kind does.
  void onFieldRead(const Field& field) {
    m_mayHaveChanged |= field.type->kind == Type::Enum || field.type->kind == Type::Value;
  }
  void refreshIfChanged() {
    if (m_mayHaveChanged) collectFields();
  }
  std::string noField(std::string_view name) const {
    return "there is no field '" + std::string(name) + "'" +
           didYouMean(name, std::views::transform(m_all, &Field::name));
  }

  void* record;
  const Type& type;
  const Field* lines = nullptr;  // lines that do not begin with a field's name become items of this list

 private:
  friend class Reader;

  void collectFields() {
    m_mayHaveChanged = false;
    m_all.clear();
    eachField(type, record, [&](const Field& field) { m_all.push_back(field); });
    if (!type.lines.empty()) lines = findCollected(type.lines);
  }
  const Field* findCollected(std::string_view name) const {
    const auto found = std::ranges::find(m_all, name, &Field::name);
    return found == m_all.end() ? nullptr : &*found;
  }

  std::vector<Field> m_all;
  // Names of the fields whose values content writes without `name=`, in this order: m_id and m_price for the
  // line "dino 20".
  std::vector<std::string_view> m_words;
  size_t m_next = 0;
  bool m_mayHaveChanged = false;
};

namespace {
template <class Number>
bool readNumber(std::string_view text, void* to) {
  return parseNumber(text, *static_cast<Number*>(to));
}

std::string describeValue(const Field& field, std::string_view text) {
  return (field.name.empty() ? "" : std::string(field.name) + "=") + std::string(text);
}
}  // namespace

ContentError Reader::error(const Node& at, const std::string& what) const {
  std::string path = object ? pathFrom(top, *object) : "";
  for (const auto step : m_path) {
    if (!path.empty()) path += step.starts_with(':') ? " " : "/";
    path += step;
  }
  return ContentError(at, (path.empty() ? "" : path + ": ") + what);
}

bool Reader::hasSet(const void* reference) const { return std::ranges::count(m_references, reference); }

void Reader::read(const Node& from, void* record, const Type& type) {
  Fields fields(record, type, type.words);
  readItems(from.items, fields);
  reportComplete(from, record, type);
}

// Calls sawComplete() for a finished record. Does nothing while a component is read: the component's
// references are not set yet.
void Reader::reportComplete(const Node& at, void* finishedRecord, const Type& type) const {
  if (!object && sawComplete) sawComplete(at, finishedRecord, type);
}

void Reader::readPair(const Node& pair, void* record, const Type& type) {
  Fields fields(record, type, "");
  readItems({&pair, 1}, fields);
}

void Reader::readItems(std::span<const Node> items, Fields& fields) {
  // The first line for the record's list replaces the list's default values. Later lines are added to it.
  bool replaces = true;
  for (const Node& item : items) {
    if (item.kind == Node::Word) {
      readWordIntoNextField(item, item.value, fields);
      continue;
    }
    const Field* field = fields.find(item.name);
    if (item.kind == Node::Pair) {
      if (field) {
        readValue(item, item.value, *field);
        fields.onFieldRead(*field);
      } else if (!fields.type.addExtraValue ||
                 !fields.type.addExtraValue(fields.record, item.name, item.value))
        fail(item, fields.noField(item.name));
    } else if (item.kind == Node::Part) {
      readComponent(item, fields);
    } else if (field) {
      readListMapOrRecord(item, *field);
    } else if (fields.lines) {
      const Type& list = *fields.lines->type;
      if (std::exchange(replaces, false)) {
        list.clear(fields.lines->at);
        list.reserve(fields.lines->at, std::ranges::count(items, Node::Line, &Node::kind));
      }
      readElement(item, list.add(fields.lines->at), *list.item);
    } else {
      fail(item, fields.noField(item.name));
    }
  }
  fields.refreshIfChanged();
}

void Reader::readComponent(const Node& part, Fields& objectFields) {
  const std::string kind = ":" + std::string(part.name);
  if (!objectFields.type.addPart) fail(part, "'" + kind + "' is a component; only objects can have one");
  Field record;
  try {
    record = objectFields.type.addPart(objectFields.record, part.name);
  } catch (const std::runtime_error& error) {
    fail(part, error.what());
  }
  const Step step(*this, kind);
  read(part, record.at, *record.type);
}

void Reader::readWordIntoNextField(const Node& at, std::string_view word, Fields& fields) {
  if (fields.m_next == fields.m_words.size()) fail(at, "'" + std::string(word) + "': no value expected here");
  const auto name = fields.m_words[fields.m_next++];
  const Field* field = fields.find(name);
  if (!field) fail(at, fields.noField(name));
  readValue(at, word, *field);
  fields.onFieldRead(*field);
}

// Reads a list, map or record. Its values stand after the name in the same line, or in the lines below.
void Reader::readListMapOrRecord(const Node& line, const Field& field) {
  const Step step(*this, line.name);
  const Type& type = *field.type;
  if (type.kind == Type::Record) return read(line, field.at, type);
  if (type.kind == Type::Nullable)
    return readListMapOrRecord(line, {field.name, type.add(field.at), type.item});
  if (type.kind != Type::List && type.kind != Type::Map) {
    fail(line, "a value is missing: " + std::string(line.name) + "=…");
  }
  type.clear(field.at);
  if (type.kind == Type::List) type.reserve(field.at, line.items.size());
  for (const Node& item : line.items) {
    if (type.kind == Type::Map)
      readMapLine(item, field);
    else if (item.kind == Node::Line)
      readElement(item, type.add(field.at), *type.item);
    else if (item.kind == Node::Word)
      readValue(item, item.value, {field.name, type.add(field.at), type.item});
    else
      fail(item, "'" + std::string(item.name) + "' is no item of a list: write each item on a line below");
  }
}

void Reader::readElement(const Node& line, void* element, const Type& type, std::string_view fieldNames) {
  const bool named = line.name != "-";
  const Step step(*this, named ? line.name : std::string_view());
  const Field whole{"", element, &type};
  if (type.kind == Type::Record) {
    if (type.setSource) type.setSource(element, line.file->path + ":" + std::to_string(line.line));
    Fields fields(element, type, fieldNames);
    if (named) readWordIntoNextField(line, line.name, fields);
    readItems(line.items, fields);
    reportComplete(line, element, type);
  } else if (type.kind == Type::Map) {
    readListMapOrRecord(line, whole);
  } else {
    if (!line.items.empty())
      fail(line, "only one value expected, but more follows '" + std::string(line.name) + "'");
    readValue(line, line.name, whole);
  }
}

// Reads one entry of a map: `key=value`, or `key` followed by the words, pairs and lines of the value.
void Reader::readMapLine(const Node& line, const Field& map) {
  const Type& type = *map.type;
  if (line.kind != Node::Line && line.kind != Node::Pair)
    fail(line, "key=value, or a line for each key expected");
  std::string textKey;    // used if the map's keys are texts
  int64_t numberKey = 0;  // the line's key, unless the map's keys are texts
  // Every text type derives from std::string and adds no members, so `textKey` can hold a key of any text
  // type.
  const Field key{"key", type.key->kind == Type::Text ? static_cast<void*>(&textKey) : &numberKey, type.key};
  readValue(line, line.name, key);
  const size_t before = type.count(map.at);
  const Field value{line.name, type.put(map.at, key.at), type.item};
  if (type.count(map.at) == before) fail(line, "a second '" + std::string(line.name) + "'");
  if (line.kind == Node::Pair) return readValue(line, line.value, value);
  const bool single =
      line.items.size() == 1 && line.items[0].kind == Node::Word && value.type->kind != Type::Record;
  if (single)
    readValue(line, line.items[0].value, value);
  else
    readListMapOrRecord(line, value);
}

void Reader::readValue(const Node& at, std::string_view text, const Field& field) {
  const Type& type = *field.type;
  const auto need = [&](bool fits, std::string_view what) {
    if (!fits) fail(at, describeValue(field, text) + ": " + std::string(what) + " expected");
  };
  const bool namesSomething = !type.names.empty() && sawName && !text.empty();
  switch (type.kind) {
    case Type::Bool:
      need(text == "yes" || text == "no", "yes or no");
      *static_cast<bool*>(field.at) = text == "yes";
      break;
    case Type::Byte: need(readNumber<uint8_t>(text, field.at), "a whole number from 0 to 255"); break;
    case Type::Int: need(readNumber<int32_t>(text, field.at), "a whole number"); break;
    case Type::Long: need(readNumber<int64_t>(text, field.at), "a whole number"); break;
    case Type::Float: need(readNumber<float>(text, field.at), "a number"); break;
    case Type::Double: need(readNumber<double>(text, field.at), "a number"); break;
    case Type::Text: {
      auto& value = *static_cast<std::string*>(field.at) = removeQuotesAndEscapes(text);
      if (namesSomething && !value.empty()) sawName(at, type.names, value);
      break;
    }
    case Type::Value:
      readParsed(at, text, field);
      if (type.bind && object) type.bind(field.at, object);
      if (namesSomething && !(type.readsQuotes && text[0] == '"'))
        sawName(at, type.names, type.print(field.at));
      break;
    case Type::Enum: return readEnum(at, text, field);
    case Type::List: return readList(at, text, field);
    case Type::Map: return readMap(at, text, field);
    case Type::Record: return readRecord(at, text, field);
    case Type::Reference: return readSceneReference(at, text, field);
    case Type::Nullable:
      if (text == "none")
        type.clear(field.at);
      else
        readValue(at, text, {field.name, type.add(field.at), type.item});
      break;
    case Type::Reserved: fail(at, std::string(field.name) + " is reserved and cannot have a value");
  }
}

// Reads a value with the parse() of its type. Throws a ContentError if parse() throws or returns false.
void Reader::readParsed(const Node& at, std::string_view text, const Field& field) {
  const Type& type = *field.type;
  bool fits = false;
  try {
    fits = type.readsQuotes ? type.parse(field.at, text) : type.parse(field.at, removeQuotesAndEscapes(text));
  } catch (const ContentError&) {
    throw;
  } catch (const std::exception& error) {
    fail(at, error.what());
  }
  if (!fits) fail(at, describeValue(field, text) + ": " + std::string(type.form) + " expected");
}

// Reads a member of an enumeration. If the members are single bits, the text can name several:
// Enemies,Buildings.
void Reader::readEnum(const Node& at, std::string_view text, const Field& field) {
  const auto names = splitList(text);
  int sum = 0;
  for (const auto name : names) {
    const auto value = enumValue(*field.type->members, name);
    if (!value) {
      fail(at, describeValue(field, text) + ": there is no '" + std::string(name) + "'" +
                   didYouMean(name, std::views::keys(*field.type->members)));
    }
    const bool isBit = *value > 0 && (*value & (*value - 1)) == 0;
    if (names.size() > 1 && !isBit)
      fail(at, describeValue(field, text) + ": only one of these can be chosen");
    sum |= *value;
  }
  *static_cast<int*>(field.at) = sum;
}

void Reader::readList(const Node& at, std::string_view text, const Field& field) {
  const Type& type = *field.type;
  type.clear(field.at);
  if (text == "none") return;
  if (type.item->kind == Type::Record && splitList(type.item->words).size() > 1) {
    fail(at, std::string(field.name) + ": write its elements as lines, one below the other");
  }
  const auto parts = splitList(text);
  type.reserve(field.at, parts.size());
  for (const auto part : parts) readValue(at, part, {field.name, type.add(field.at), type.item});
}

// Reads a map that is written as one value: gold:5,gems:2
void Reader::readMap(const Node& at, std::string_view text, const Field& field) {
  field.type->clear(field.at);
  if (text == "none") return;
  for (const auto part : splitList(text)) {
    const size_t colon = part.find(':');
    if (colon == part.npos) fail(at, describeValue(field, text) + ": key:value,key:value expected");
    Node pair = at;
    pair.kind = Node::Pair;
    pair.name = part.substr(0, colon);
    pair.value = part.substr(colon + 1);
    readMapLine(pair, field);
  }
}

// Reads a record from one value such as 1,2,3, which has the fields in the order of the record's WORDS(…).
void Reader::readRecord(const Node& at, std::string_view text, const Field& field) {
  Fields fields(field.at, *field.type, field.type->words);
  const auto parts = splitList(text);
  // A vector needs all its numbers: 0,5 may be a mistake for 0.5.
  if (field.type->blend && parts.size() < fields.m_words.size())
    fail(at, describeValue(field, text) + ": " + std::to_string(fields.m_words.size()) + " numbers expected");
  for (const auto part : parts) readWordIntoNextField(at, part, fields);
  const Step step(*this, field.name);
  reportComplete(at, field.at, *field.type);
}

void Reader::readSceneReference(const Node& at, std::string_view text, const Field& field) {
  if (!object) fail(at, std::string(field.name) + ": only components can refer to objects");
  m_references.push_back(field.at);
  if (text == "none") {
    field.type->bind(field.at, nullptr);
    return;
  }
  SceneObject* target = findByPath(*object, text);
  if (!target)
    fail(at, describeValue(field, text) + ": there is no such object below" +
                 didYouMean(text, namesBelow(*object)));
  if (!field.type->bind(field.at, target))
    fail(at, describeValue(field, text) + ": that object has no component of this kind");
}
