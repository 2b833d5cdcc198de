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

// All files below content/, by path without extension, such as "JDW/Prefabs/UI/Splash".
//
// Its functions throw if a file is malformed.
class Resources {
 public:
  explicit Resources(std::vector<std::filesystem::path> folders = {});
  // Uses the content of `below`, but replaces or adds files: `texts` has their resource paths and their new
  // texts.
  Resources(const Resources& below, const std::map<std::string, std::string>& texts);
  ~Resources();

  // Files in this folder replace files with the same path in folders that were added earlier.
  void addFolder(std::filesystem::path);

  bool has(std::string_view resource) const;
  // Returns the paths of all resources in a folder, or in a file that holds several, sorted by name.
  std::vector<std::string> all(std::string_view folder) const;
  // Returns the path of a file such as a sound: file("Sounds/click", ".ogg"). Empty if there is no such file.
  std::filesystem::path file(std::string_view resource, std::string_view extension) const;

  // Makes an object from a template; null if there is none. All fields are set before any created() runs.
  SceneObject* instantiate(std::string_view resource, SceneObject& parent, bool active = true);

  // Returns the record that `resource` names. Throws if there is none.
  template <class T>
  T load(std::string_view resource) {
    T record;
    read(resource, &record, typeOf<T>());
    return record;
  }
  // Returns all rows of a table. Throws if there is no such table.
  template <class Row>
  std::vector<Row> table(std::string_view resource) {
    std::vector<Row> rows;
    readTable(resource, &rows, typeOf<std::vector<Row>>());
    return rows;
  }

  // Returns the content of "Folder/name": the file Folder/name.txt or the line `name` in Folder.txt. Null if
  // there is neither.
  const Node* lines(std::string_view resource) const;
  // Returns the paths of all .txt files in the content folders, sorted: "Data/NUF" for Data/NUF.txt.
  std::vector<std::string> textPaths() const;

  // Frees all files that were read: do not use what lines() has returned any more. They are read again when
  // needed.
  void clearCache();
  // Clears the cache and returns true if a file has changed since the last call, and also at the first call.
  bool clearCacheIfFilesChanged();
  // Returns how often clearCacheIfFilesChanged() has returned true.
  unsigned changeCount() const { return m_changes; }

 private:
  struct Parsed;
  void read(std::string_view resource, void* record, const Type&);
  void readTable(std::string_view resource, void* rows, const Type&);
  void loadNamedColours() const;
  const Node* parse(const std::filesystem::path&) const;

  std::vector<std::filesystem::path> m_folders;
  // The texts that were given to the constructor, by path. The paths are made up: there are no such files.
  std::map<std::filesystem::path, std::string> m_given;
  mutable std::map<std::filesystem::path, std::unique_ptr<Parsed>> m_parsed;
  // A hash of the paths, dates and sizes of all files, at the last clearCacheIfFilesChanged().
  size_t m_seen = 0;
  unsigned m_changes = 0;
};

Resources& resources();
