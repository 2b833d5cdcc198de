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

// All files below content/, each named by its path without extension.
class Resources {
 public:
  explicit Resources(std::vector<std::filesystem::path> folders = {});
  // Uses the content of `below`, but `texts` replaces the files that it names.
  Resources(const Resources& below, const std::map<std::string, std::string>& texts);
  ~Resources();

  // Files in this folder replace those of earlier folders with the same path.
  void addFolder(std::filesystem::path);

  bool has(std::string_view resource) const;
  // Returns the paths of all resources in a folder or file, sorted by name.
  std::vector<std::string> all(std::string_view folder) const;
  // Returns the path of a file with this extension; empty if there is none.
  std::filesystem::path file(std::string_view resource, std::string_view extension) const;

  // Makes an object from a template; null if there is no such template.
  SceneObject* instantiate(std::string_view resource, SceneObject& parent, bool active = true);

  // Returns the record in a file. Throws if there is no such file.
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

  // Returns the text file "Folder/name", or the line `name` of the file "Folder".
  const Node* lines(std::string_view resource) const;
  // Returns the paths of all .txt files, without their extension.
  std::vector<std::string> textPaths() const;

  // Frees everything that lines() has returned, so do not use it any more.
  void clearCache();
  // Clears the cache and returns true at the first call, and later whenever files have changed.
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
  // The constructor's `texts`, by made-up paths: there are no such files.
  std::map<std::filesystem::path, std::string> m_given;
  mutable std::map<std::filesystem::path, std::unique_ptr<Parsed>> m_parsed;
  size_t m_seen = 0;  // hash of all files' paths, dates and sizes at the last check for changes
  unsigned m_changes = 0;
};

Resources& resources();
