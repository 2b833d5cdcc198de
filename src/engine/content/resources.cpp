#include "engine/content/resources.h"

#include <algorithm>
#include <limits>
#include <set>
#include <stdexcept>

#include "engine/content/likeness.h"
#include "engine/content/table.h"
#include "engine/content/template.h"
#include "engine/scene/colour.h"
#include "engine/scene/scene_object.h"
#include "engine/system/files.h"

namespace fs = std::filesystem;

struct Resources::Parsed {
  SourceFile file;
  Node lines;
  bool complete = false;  // whether each `like=X` in the file has been replaced by a copy of X
};

namespace {
constexpr std::string_view notation = ".txt";
// Limits for a text that may come from a server.
constexpr size_t longestText = 4'000'000;      // in bytes
constexpr size_t maxLinesAndValues = 100'000;  // including the copies that `like=` makes

fs::path fileIn(const fs::path& folder, std::string_view resource, std::string_view extension) {
  return folder / (std::string(resource) + std::string(extension));
}

std::pair<std::string_view, std::string_view> folderAndName(std::string_view resource) {
  const size_t slash = resource.rfind('/');
  if (slash == resource.npos) return {"", resource};
  return {resource.substr(0, slash), resource.substr(slash + 1)};
}

// Returns all files below a folder; none if it does not exist.
std::vector<fs::path> filesBelow(const fs::path& folder) {
  std::vector<fs::path> files;
  std::error_code none;
  for (fs::recursive_directory_iterator at(folder, none), end; at != end; at.increment(none)) {
    // Skip links that lead nowhere: some editors make one beside a file that is being edited.
    if (at->is_regular_file(none)) files.push_back(at->path());
  }
  return files;
}

// Returns the folder content/, and the folder in which the build puts the images drawn from art/icons.
std::vector<fs::path> contentOfThisProgram() {
  const fs::path program = fs::read_symlink("/proc/self/exe"), beside = program.parent_path();
  for (fs::path folder = beside; folder != folder.root_path(); folder = folder.parent_path())
    if (fs::exists(folder / "content/style.txt")) return {folder / "content", beside / "content"};
  throw std::runtime_error("there is no folder content/ beside " + program.string() + " or above it");
}
}  // namespace

Resources::Resources(std::vector<fs::path> folders) : m_folders(std::move(folders)) { loadNamedColours(); }
Resources::Resources(const Resources& below, const std::map<std::string, std::string>& texts)
    : m_folders(below.m_folders), m_given(below.m_given) {
  const fs::path folder = "given";
  m_folders.insert(m_folders.begin(), folder);
  for (auto& [resource, text] : texts) m_given.insert_or_assign(fileIn(folder, resource, notation), text);
}
Resources::~Resources() = default;

Resources& resources() {
  static Resources resources(contentOfThisProgram());
  return resources;
}

void Resources::addFolder(fs::path folder) {
  std::erase(m_folders, folder);
  m_folders.insert(m_folders.begin(), std::move(folder));
  loadNamedColours();
}

// Makes the colours of content/style.txt known by name, so that content can use them.
void Resources::loadNamedColours() const {
  const Node* style = lines("style");
  const Node* colours = style ? style->find(Node::Line, "colours") : nullptr;
  if (!colours) return;
  for (auto& line : colours->items) {
    Colour colour;
    if (line.items.size() != 1 || !colour.parse(line.items[0].value)) {
      throw ContentError(line, std::string(line.name) + ": six hexadecimal digits expected");
    }
    Colour::setNamed(line.name, colour);
  }
}

fs::path Resources::file(std::string_view resource, std::string_view extension) const {
  for (auto& folder : m_folders) {
    const auto path = fileIn(folder, resource, extension);
    if (fs::is_regular_file(path)) return path;
  }
  return {};
}

// Whether a resource such as "Folder/name" exists: as a file of any type, or as the line `name` in
// Folder.txt.
bool Resources::has(std::string_view resource) const {
  if (lines(resource)) return true;
  const auto [folder, name] = folderAndName(resource);
  for (auto& root : m_folders) {
    for (auto& entry : filesIn(root / folder)) {
      if (entry.stem() == name) return true;
    }
  }
  return false;
}

std::vector<std::string> Resources::all(std::string_view folder) const {
  std::set<std::string> names;
  for (auto& root : m_folders) {
    for (auto& entry : filesIn(root / folder)) names.insert(entry.stem());
  }
  if (const Node* many = lines(folder)) {
    for (auto& line : many->items) {
      if (line.kind == Node::Line) names.emplace(line.name);
    }
  }
  std::vector<std::string> paths;
  for (auto& name : names) paths.push_back(std::string(folder) + "/" + name);
  return paths;
}

const Node* Resources::lines(std::string_view resource) const {
  const auto [folder, name] = folderAndName(resource);
  for (auto& root : m_folders) {
    if (const Node* whole = parse(fileIn(root, resource, notation))) return whole;
    const Node* many = folder.empty() ? nullptr : parse(fileIn(root, folder, notation));
    const Node* one = many ? many->find(Node::Line, name) : nullptr;
    if (one) return one;
  }
  return nullptr;
}

const Node* Resources::parse(const fs::path& path) const {
  auto& parsed = m_parsed[path];
  if (parsed && parsed->complete) return &parsed->lines;
  if (parsed) throw ContentError(parsed->lines, "`like=` leads back to this file");
  const auto given = m_given.find(path);
  if (given == m_given.end() && !fs::is_regular_file(path)) return nullptr;
  size_t room = given == m_given.end() ? std::numeric_limits<size_t>::max() : maxLinesAndValues;
  try {
    if (given != m_given.end() && given->second.size() > longestText)
      throw std::runtime_error(path.string() + ": a text of more than 4 MB");
    parsed = std::make_unique<Parsed>();
    parsed->file = {path.string(), given == m_given.end() ? readFile(path) : given->second};
    parsed->lines = parseNotation(parsed->file);
    resolveLikes(
        parsed->lines,
        [this](std::string_view other, const Node& askedBy) -> const Node& {
          if (const Node* found = lines(other)) return *found;
          throw ContentError(askedBy, "there is no " + std::string(other) + " below content/");
        },
        room);
    parsed->complete = true;
  } catch (...) {
    m_parsed.erase(path);
    throw;
  }
  return &parsed->lines;
}

std::vector<std::string> Resources::textPaths() const {
  std::set<std::string> paths;
  for (auto& root : m_folders) {
    for (auto& file : filesBelow(root)) {
      if (file.extension() != notation) continue;
      paths.insert(fs::relative(file, root).replace_extension().generic_string());
    }
  }
  return {paths.begin(), paths.end()};
}

void Resources::clearCache() { m_parsed.clear(); }

bool Resources::clearCacheIfFilesChanged() {
  // Paths, dates and sizes of all files. Dates are not enough: a file can change twice at the same moment.
  std::string state;
  std::error_code gone;
  for (auto& root : m_folders) {
    for (auto& file : filesBelow(root)) {
      state += file.string() + std::to_string(fs::last_write_time(file, gone).time_since_epoch().count()) +
               " " + std::to_string(fs::file_size(file, gone));
    }
  }
  const size_t now = std::hash<std::string>()(state);
  if (now == m_seen) return false;
  m_seen = now;
  ++m_changes;
  clearCache();
  loadNamedColours();
  return true;
}

namespace {
const Node& existing(const Node* lines, std::string_view resource) {
  if (lines) return *lines;
  throw std::runtime_error("there is no " + std::string(resource) + " below content/");
}
}  // namespace

void Resources::read(std::string_view resource, void* record, const Type& type) {
  const Node& lines = existing(this->lines(resource), resource);
  Reader reader;
  if (lines.name.empty())
    reader.read(lines, record, type);
  else
    reader.readElement(lines, record, type);
}

void Resources::readTable(std::string_view resource, void* rows, const Type& list) {
  Reader reader;
  readRows(existing(lines(resource), resource), rows, list, reader);
}

SceneObject* Resources::instantiate(std::string_view resource, SceneObject& parent, bool active) {
  const Node* lines = this->lines(resource);
  if (!lines) return nullptr;
  Reader reader;
  return &assemble(*lines, std::string(folderAndName(resource).second), parent, reader, active);
}
