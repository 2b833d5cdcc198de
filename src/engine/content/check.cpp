#include "engine/content/check.h"

#include <algorithm>
#include <map>
#include <set>

#include "engine/content/guess.h"
#include "engine/content/reader.h"
#include "engine/content/resources.h"
#include "engine/content/table.h"
#include "engine/content/template.h"
#include "engine/scene/scene.h"

namespace {
using Names = std::set<std::string, std::less<>>;
using ListNames = std::function<std::vector<std::string>()>;

std::map<std::string, ListNames, std::less<>>& listers() {
  static std::map<std::string, ListNames, std::less<>> listers;
  return listers;
}
std::vector<Description>& descriptions() {
  static std::vector<Description> descriptions;
  return descriptions;
}

const Description* descriptionOf(std::string_view resource) {
  const auto fits = [&](const Description& d) {
    return d.path.ends_with('/') ? resource.starts_with(d.path) : resource == d.path;
  };
  const auto found = std::ranges::find_if(descriptions(), fits);
  return found == descriptions().end() ? nullptr : &*found;
}

class Check {
 public:
  explicit Check(Resources& resources) : m_resources(resources) {
    SceneObject& one = m_scene.root().addChild("one of each", false);
    for (const auto kind : componentKinds()) m_oneOfEach.push_back(&findComponentKind(kind)(one));
  }

  std::vector<std::string> run() {
    for (Component* component : m_oneOfEach) checkDefaults(*component);
    for (auto& resource : m_resources.texts()) checkFile(resource);
    return std::move(m_problems);
  }

 private:
  void report(const std::string& problem) {
    if (!std::ranges::count(m_problems, problem)) m_problems.push_back(problem);
  }

  void checkFile(const std::string& resource) {
    Reader reader;
    reader.sawName = [&](const Node& at, std::string_view kind, std::string_view name) {
      const auto problem = kind == "call" ? problemWithCall(reader, name) : problemWithName(kind, name);
      if (!problem.empty()) report(reader.error(at, problem).what());
    };
    try {
      const Node& lines = *m_resources.lines(resource);
      if (const auto* description = descriptionOf(resource)) {
        const auto record = description->make();
        if (description->isTable)
          readRows(lines, record.get(), description->type, reader);
        else
          reader.read(lines, record.get(), description->type);
      } else {
        assemble(lines, resource.substr(resource.rfind('/') + 1), m_scene.root(), reader).destroyNow();
      }
    } catch (const ContentError& error) {
      report(error.what());
    }
  }

  // What a component names as long as nobody writes another value.
  void checkDefaults(Component& component) {
    if (!component.type()) return;
    eachField(*component.type(), dynamic_cast<void*>(&component), [&](const Field& field) {
      if (field.type->kind != Type::Text || field.type->names.empty()) return;
      const auto& name = *static_cast<const std::string*>(field.at);
      const auto problem = name.empty() ? "" : problemWithName(field.type->names, name);
      if (!problem.empty())
        report(":" + std::string(component.kind()) + " " + std::string(field.name) + ": " + problem);
    });
  }

  std::string problemWithName(std::string_view kind, std::string_view name) {
    const std::string quoted = "'" + std::string(name) + "'";
    if (kind == "resource") return m_resources.has(name) ? "" : "there is no resource " + quoted;
    const Names* names = namesOfKind(kind);
    if (!names) return "nobody lists the names of the kind '" + std::string(kind) + "'";
    if (names->contains(name)) return "";
    return "there is no " + std::string(kind) + " " + quoted + guess(name, {names->begin(), names->end()});
  }

  const Names* namesOfKind(std::string_view kind) {
    if (const auto known = m_names.find(kind); known != m_names.end()) return &known->second;
    Names names;
    if (const auto lister = listers().find(kind); lister != listers().end()) {
      for (auto& name : lister->second()) names.insert(std::move(name));
    } else if (const Node* table = m_resources.lines(kind)) {
      for (auto& line : table->items) {
        if (line.name != "columns") names.insert(plain(line.name));
        for (auto& row : line.items) {
          if (line.name == "columns" && row.kind == Node::Line) names.insert(plain(row.name));
        }
      }
    } else {
      return nullptr;
    }
    return &m_names.emplace(kind, std::move(names)).first->second;
  }

  // Below a canvas everybody who could answer is written in the same file. Other templates are parts, whose
  // calls may be answered by what they are put into.
  std::string problemWithCall(const Reader& reader, std::string_view call) const {
    const auto name = call.substr(0, call.find(','));
    const auto answers = [&](auto& component) { return component->call(name, "", true); };
    bool whole = false;
    for (const SceneObject* object = reader.object; object; object = object->parent()) {
      if (std::ranges::any_of(object->components(), answers)) return "";
      whole |= std::ranges::any_of(object->components(), [](auto& c) { return c->kind() == "Canvas"; });
    }
    if (!whole && std::ranges::any_of(m_oneOfEach, answers)) return "";
    return "nothing here or above has a call '" + std::string(name) + "'";
  }

  Resources& m_resources;
  Clock m_clock;
  Scene m_scene{m_clock};
  std::vector<Component*> m_oneOfEach;
  std::map<std::string, Names, std::less<>> m_names;
  std::vector<std::string> m_problems;
};
}  // namespace

void listNames(std::string_view kind, ListNames all) {
  listers().insert_or_assign(std::string(kind), std::move(all));
}

bool describe(Description description) {
  descriptions().push_back(description);
  return true;
}

std::vector<std::string> checkContent(Resources& resources) { return Check(resources).run(); }
