#pragma once
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/fields/fields.h"

class SceneObject;
struct Node;

// Everything below content/, by path without extension: "JDW/Prefabs/UI/Splash". Folders that are added later
// come first, so that a download can replace what is built in. What does not exist is a normal answer; what
// does not read right throws an error that names file, line, object and field.
class Resources {
 public:
  explicit Resources(std::vector<std::filesystem::path> folders = {});
  // What lies below, with these texts in place of its own. They are in the notation, by resource.
  Resources(const Resources& below, const std::map<std::string, std::string>& texts);
  ~Resources();

  void addFolder(std::filesystem::path);

  bool has(std::string_view resource) const;
  // The paths of what lies in a folder, sorted by name.
  std::vector<std::string> all(std::string_view folder) const;
  // The file of a resource that is not in the notation: file("Sounds/click", ".ogg"). Empty if there is none.
  std::filesystem::path file(std::string_view resource, std::string_view extension) const;

  // A new object from a template: complete, read and bound before its first `created` runs. None if there is
  // no such template.
  SceneObject* instantiate(std::string_view resource, SceneObject& parent, bool active = true);

  // A fresh record, or the fresh rows of a table. A missing one throws.
  template <class T>
  T load(std::string_view resource) {
    T record;
    read(resource, &record, typeOf<T>());
    return record;
  }
  template <class Row>
  std::vector<Row> table(std::string_view resource) {
    std::vector<Row> rows;
    readTable(resource, &rows, typeOf<std::vector<Row>>());
    return rows;
  }

  // What is written in a file, or about one of the many small things in it; none if there is no such
  // resource.
  const Node* lines(std::string_view resource) const;
  std::vector<std::string> texts() const;  // all resources in the notation, sorted

  // Gives back the memory of all that was read. What is asked for again is read again.
  void forget();
  // Whether any file has changed since the last call; if so, all are read anew.
  bool haveChanged();
  unsigned changes() const { return m_changes; }  // how often they have

 private:
  struct Parsed;
  void read(std::string_view resource, void* record, const Type&);
  void readTable(std::string_view resource, void* rows, const Type&);
  void nameColours() const;
  const Node* parse(const std::filesystem::path&) const;

  std::vector<std::filesystem::path> m_folders;
  std::map<std::filesystem::path, std::string> m_given;  // texts that are no files
  mutable std::map<std::filesystem::path, std::unique_ptr<Parsed>> m_parsed;
  size_t m_seen = 0;  // a number for the state of all files
  unsigned m_changes = 0;
};

Resources& resources();
