#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/notation.h"
#include "engine/fields/fields.h"

// Fills records from lines, through the descriptions of their fields. What does not fit throws a ContentError
// that names file, line, record and field.
class Reader {
 public:
  // The object whose component is read, where references start, and the top of its template. Tables have
  // none.
  SceneObject* object = nullptr;
  const SceneObject* top = nullptr;
  // Hears of every text that names something, and where it stands.
  std::function<void(const Node& at, std::string_view kind, std::string_view name)> sawName;
  // Hears of every component and record once it is complete.
  std::function<void(const Node& at, void* record, const Type&)> sawComplete;

  void read(const Node& lines, void* record, const Type&);     // a file's or a part's words, pairs and lines
  void readPair(const Node& pair, void* record, const Type&);  // one of them
  void readValue(const Node& at, std::string_view text, const Field&);
  // An element of a list: its name is its first word. `words` are the fields that its words fill.
  void readElement(const Node& line, void* element, const Type&, std::string_view words);
  void readElement(const Node& line, void* element, const Type& type) {
    readElement(line, element, type, type.words);
  }

  bool hasSet(const void* reference) const;  // a reference that was written, be it as none

  // Names what is read, for messages: "dino/dino_leap".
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
  void readPart(const Node& part, Fields&);
  void complete(const Node& at, void* record, const Type&) const;
  void readWord(const Node& at, std::string_view word, Fields&);
  void readLines(const Node& line, const Field&);
  void readMapLine(const Node& line, const Field& map);
  void readParsed(const Node& at, std::string_view text, const Field&);
  void readEnum(const Node& at, std::string_view text, const Field&);
  void readList(const Node& at, std::string_view text, const Field&);
  void readMap(const Node& at, std::string_view text, const Field&);
  void readRecord(const Node& at, std::string_view text, const Field&);
  void readReference(const Node& at, std::string_view text, const Field&);

  std::vector<std::string_view> m_path;
  std::vector<const void*> m_references;
};
