#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/notation.h"
#include "engine/fields/fields.h"

// Fills records from lines of content. Errors are thrown as ContentError, with the file, line and field.
class Reader {
 public:
  // The object whose component is being read; paths of references begin there. Null while a table or record
  // is read.
  SceneObject* object = nullptr;
  // The top object of the template that is being read, for error messages. Null while a table or record is
  // read.
  const SceneObject* top = nullptr;
  // If set, called for each name that is read. `kind` says what has this name, such as "sprite".
  std::function<void(const Node& at, std::string_view kind, std::string_view name)> sawName;
  // If set, called for each component or record that has been read, but not for records inside components.
  std::function<void(const Node& at, void* record, const Type&)> sawComplete;

  // Fills the record from a whole content file, or from one line and the lines indented below it.
  void read(const Node& lines, void* record, const Type&);
  // Reads one field, written name=value, into the record.
  void readPair(const Node& pair, void* record, const Type&);
  void readValue(const Node& at, std::string_view text, const Field&);
  // Reads an element of a list. If `fieldNames` is "m_id,m_price", the line "dino 20" sets m_id=dino and
  // m_price=20.
  void readElement(const Node& line, void* element, const Type&, std::string_view fieldNames);
  void readElement(const Node& line, void* element, const Type& type) {
    readElement(line, element, type, type.words);
  }

  bool hasSet(const void* reference) const;  // whether content has set this reference; `none` counts, too

  // While this object lives, error messages have `name` in their path, as in "dino/dino_leap".
  class Step {
   public:
    Step(Reader& reader, std::string_view name) : m_reader(reader) { reader.m_path.push_back(name); }
    ~Step() { m_reader.m_path.pop_back(); }

   private:
    Reader& m_reader;
  };
  ContentError error(const Node& at, const std::string& what) const;
  [[noreturn]] void fail(const Node& at, const std::string& what) const { throw error(at, what); }

 private:
  class Fields;
  void readItems(std::span<const Node> items, Fields&);
  void readComponent(const Node& part, Fields& objectFields);
  void reportComplete(const Node& at, void* finishedRecord, const Type&) const;
  void readWordIntoNextField(const Node& at, std::string_view word, Fields&);
  void readListMapOrRecord(const Node& line, const Field&);
  void readMapLine(const Node& line, const Field& map);
  void readParsed(const Node& at, std::string_view text, const Field&);
  void readEnum(const Node& at, std::string_view text, const Field&);
  void readList(const Node& at, std::string_view text, const Field&);
  void readMap(const Node& at, std::string_view text, const Field&);
  void readRecord(const Node& at, std::string_view text, const Field&);
  void readSceneReference(const Node& at, std::string_view text, const Field&);

  std::vector<std::string_view> m_path;
  std::vector<const void*> m_references;
};
