#include "engine/content/check.h"

#include <algorithm>
#include <map>
#include <set>

#include "engine/content/call.h"
#include "engine/content/did_you_mean.h"
#include "engine/content/reader.h"
#include "engine/content/resources.h"
#include "engine/content/table.h"
#include "engine/content/template.h"
#include "engine/fields/demands.h"
#include "engine/fields/numbers.h"
#include "engine/scene/scene.h"
#include "engine/system/debug_text.h"
#include "engine/system/token.h"

namespace {
using Names = std::set<std::string, std::less<>>;
struct KnownNames {
  AllNames all;
  // If set, this function decides whether a name exists. `all` then only serves for suggestions.
  NameExists exists;
  // Path of the table that lists all names of one kind, such as effects. Empty if no table lists them.
  std::string_view table;
};

std::map<std::string_view, KnownNames>& knownNames() {
  static std::map<std::string_view, KnownNames> known;
  return known;
}
std::vector<Description>& descriptions() {
  static std::vector<Description> descriptions;
  return descriptions;
}

// Returns how to check this content file: its own Description, otherwise that of its folder, otherwise null.
const Description* descriptionOf(std::string_view resource) {
  const Description* ofFolder = nullptr;
  for (auto& d : descriptions()) {
    if (resource == d.path) return &d;
    if (d.path.ends_with('/') && resource.starts_with(d.path)) ofFolder = &d;
  }
  return ofFolder;
}

struct Need {
  KindAndName name;
  std::source_location askedBy;
};
std::vector<Need>& needs() {
  static std::vector<Need> needs;
  return needs;
}

std::vector<std::pair<std::string_view, RuleOfTables>>& rules() {
  static std::vector<std::pair<std::string_view, RuleOfTables>> rules;
  return rules;
}

// Whether to check this row. Rows with m_isUsed=no are kept for later use and may be incomplete.
bool isMarkedAsUsed(const Type& type, void* record) {
  bool used = true;
  eachField(type, record, [&](const Field& field) {
    if (field.name == "m_isUsed") used = *static_cast<const bool*>(field.at);
  });
  return used;
}

// Returns a warning for a range such as "durationMin=3 durationMax=2"; empty if there is none.
std::string describeReversedRange(const Type& type, void* record) {
  std::string problem, least;
  std::string_view stem;
  eachField(type, record, [&](const Field& field) {
    const std::string_view own = field.name.substr(0, std::max<size_t>(field.name.size(), 2) - 2);
    const bool isLeast = field.name.ends_with("in"), isMost = field.name.ends_with("ax") && own == stem;
    const std::string number = isLeast || isMost ? debugText(field.at, *field.type) : "";
    double from = 0, to = 0;
    if (isMost && parseNumber(least, from) && parseNumber(number, to) && from > to)
      problem = std::string(stem) + "in=" + least + " is more than " + std::string(field.name) + "=" + number;
    if (isLeast) {
      stem = own;
      least = number;
    }
  });
  return problem;
}

// Visits the field and, if it is a list, its items. Calls `askRecord` for records, `ask` for other values.
void eachValue(const Field& field, const auto& ask, const auto& askRecord) {
  const Type& type = *field.type;
  if (type.kind == Type::Record) return askRecord(field);
  ask(field);
  if (type.kind != Type::List && type.kind != Type::Nullable) return;
  for (size_t i = 0; i < type.count(field.at); ++i)
    eachValue({field.name, type.at(field.at, i), type.item}, ask, askRecord);
}

// Returns the beginning of a message about a field, such as "m_cooldown=0 ".
std::string describeField(const Field& field) {
  if (field.name.empty()) return "";
  const std::string value = field.type->kind == Type::List ? "" : debugText(field.at, *field.type);
  return std::string(field.name) + (value.empty() ? " " : "=" + value + " ");
}

std::string guessAmong(const std::vector<std::string>& names, std::string_view wrong) {
  return didYouMean(wrong, {names.begin(), names.end()});
}

class Check {
 public:
  static inline Check* running = nullptr;
  std::string_view kindToCollect;
  Names collected;
  WarningListener doubts;

  Check(Resources& resources, std::string_view folder) : m_resources(resources), m_folder(folder) {
    SceneObject& one = m_scene.root().addChild("one of each", false);
    for (const auto kind : componentKinds()) m_oneOfEach.push_back(&findComponentKind(kind)(one));
  }

  std::vector<std::string> run() {
    running = this;
    const Token stop([] { running = nullptr; });
    if (m_folder.empty()) {
      for (Component* component : m_oneOfEach) checkDefaults(*component);
    }
    for (auto& resource : m_resources.textPaths()) {
      if (resource.starts_with(m_folder)) checkText(resource, descriptionOf(resource));
    }
    for (auto& description : descriptions()) checkFileExists(description);
    for (auto& need : needs()) checkNeed(need);
    std::set<std::string> records;
    // If a file is used as an animation graph, for example, check that it contains a valid animation graph.
    for (size_t i = 0; i < m_referred.size(); ++i) {
      const auto [resource, description] = m_referred[i];
      const auto& file = m_resources.lines(resource)->file->path;
      // Erase the file's old errors: the earlier check may have read the file as scene objects.
      if (records.insert(file).second) m_problems.erase(file);
      checkText(resource, description);
    }

    for (auto& [table, rule] : rules()) checkTableRule(table, rule);

    std::vector<std::string> all;
    // An error in a template shows in each file that uses it, but must be reported once.
    std::set<std::string> lines;
    for (auto& [file, problems] : m_problems) {
      for (auto& [line, text, isDoubt] : problems) {
        if (!lines.insert(line).second) continue;
        isDoubt&& doubts ? doubts(text) : all.push_back(text);
      }
    }
    return all;
  }

  std::string problemWithName(std::string_view kind, std::string_view name) {
    if (kind == kindToCollect) collected.emplace(name);
    const std::string missing = "there is no " + std::string(kind) + " '" + std::string(name) + "'";
    if (kind == "resource")
      return m_resources.has(name)
                 ? ""
                 : missing + guessAmong(m_resources.all(name.substr(0, name.rfind('/'))), name);
    const auto known = knownNames().find(kind);
    if (known != knownNames().end() && known->second.exists) {
      const auto& [all, exists, _] = known->second;
      return exists(name) ? "" : missing + guessAmong(all ? all() : std::vector<std::string>(), name);
    }
    if (known != knownNames().end() && !known->second.table.empty() &&
        !m_resources.lines(known->second.table))
      // Accept the name: without the table of valid names it cannot be checked. The game's own content has
      // this table.
      return "";
    const auto* description = known == knownNames().end() ? descriptionOf(kind) : nullptr;
    if (description && !description->isTable && !m_resources.lines(kind)) {
      if (!m_resources.lines(name)) return missing;
      const std::pair refers(std::string(name), description);
      if (!std::ranges::count(m_referred, refers)) m_referred.push_back(refers);
      return "";
    }
    const Names* names = namesOf(kind);
    if (!names && !m_unknownKinds.insert(std::string(kind)).second) return "";
    if (!names) return "no registerNames() lists the names of the kind '" + std::string(kind) + "'";
    return names->contains(name) ? "" : missing + didYouMean(name, {names->begin(), names->end()});
  }

 private:
  struct Problem {
    std::string line;  // problems with the same `line` count as one problem, which is reported once
    std::string text;  // the message for the user; names the field, too, if the problem is in one
    bool isDoubt = false;
  };
  void report(const std::string& file, const std::string& problem, bool isDoubt = false) {
    m_problems[file].push_back({problem, problem, isDoubt});
  }
  void report(const std::string& file, const Reader& reader, const Node& at, const std::string& problem,
              bool isDoubt = false) {
    m_problems[file].push_back({ContentError(at, problem).what(), reader.error(at, problem).what(), isDoubt});
  }

  void checkText(const std::string& resource, const Description* description) {
    Reader reader;
    std::string file = resource;
    reader.sawName = [&](const Node& at, std::string_view kind, std::string_view name) {
      const auto problem = kind == "call" ? problemWithCall(reader, name) : problemWithName(kind, name);
      // A missing sprite is only a warning, because nothing else depends on it.
      if (!problem.empty()) report(file, reader, at, problem, kind == "sprite");
    };
    reader.sawComplete = [&](const Node& at, void* record, const Type& type) {
      const auto ask = [&](const Field& field) {
        try {
          if (field.type->check) field.type->check(field.at);
          if (description && description->expect) description->expect(field);
        } catch (const ContentError& error) {
          report(file, error.what());
        } catch (const ContentWarning& doubt) {
          report(file, reader, at, describeField(field) + doubt.what(), true);
        } catch (const std::exception& error) {
          report(file, reader, at, describeField(field) + error.what());
        }
      };
      const std::function<void(const Field&)> askRecord = [&](const Field& whole) {
        const Type& type = *whole.type;
        ask({"", whole.at, &type});
        if (type.blend || !isMarkedAsUsed(type, whole.at)) return;
        // Check the records inside a component here: the reader calls sawComplete() only for the component as
        // a whole.
        const auto askInner = [&](const Field& inner) {
          if (reader.object) askRecord(inner);
        };
        eachField(type, whole.at, [&](const Field& field) { eachValue(field, ask, askInner); });
        if (const auto turned = describeReversedRange(type, whole.at); !turned.empty())
          report(file, reader, at, turned, true);
      };
      askRecord({"", record, &type});
    };
    try {
      const Node& lines = *m_resources.lines(resource);
      file = lines.file->path;
      if (!description && (lines.find(Node::Line, "columns") || lines.find(Node::Line, "defaults"))) {
        throw ContentError(lines, "this is a table, but no registerTableToCheck() names it");
      }
      if (!description) {
        assemble(lines, resource.substr(resource.rfind('/') + 1), m_scene.root(), reader, false).destroyNow();
        return;
      }
      const auto record = description->make();
      if (description->isTable)
        readRows(lines, record.get(), description->type, reader);
      else
        reader.read(lines, record.get(), description->type);
      if (description->use) description->use(record.get());
    } catch (const std::exception& error) {
      report(file, error.what());
    }
  }

  // Reports a missing table or file in a subfolder of content/, unless the whole subfolder is missing, as in
  // some tests.
  void checkFileExists(const Description& wanted) {
    const auto folder = wanted.path.substr(0, wanted.path.rfind('/') + 1);
    const auto isBeside = [&](auto& resource) { return resource.starts_with(folder); };
    if (!folder.empty() && folder != wanted.path && !m_resources.lines(wanted.path) &&
        std::ranges::any_of(m_resources.textPaths(), isBeside))
      report(std::string(wanted.path),
             std::string(wanted.path) + ": there is no such " + (wanted.isTable ? "table" : "file"));
  }

  // Reports a name that code uses but content lacks.
  void checkNeed(const Need& need) {
    const bool isTable = need.name.kind.find('/') != need.name.kind.npos;
    // Skip missing tables: checkFileExists() reports them.
    if (isTable && !m_resources.lines(need.name.kind)) return;
    const auto problem = problemWithName(need.name.kind, need.name.name);
    if (problem.empty()) return;
    const std::string place = need.askedBy.file_name() + (":" + std::to_string(need.askedBy.line()));
    report(place, place + ": " + problem);
  }

  void checkTableRule(std::string_view table, RuleOfTables rule) {
    const Node* lines = table.starts_with(m_folder) ? m_resources.lines(table) : nullptr;
    if (!lines) return;
    const std::string& file = lines->file->path;
    try {
      rule(m_resources);
    } catch (const ContentError& error) {  // the error's text already names the file and line
      report(file, error.what());
    } catch (const ContentWarning& doubt) {
      report(file, file + ": " + doubt.what(), true);
    } catch (const std::exception& error) {
      report(file, file + ": " + error.what());
    }
  }

  bool hasFolderOf(const std::string& resource) const {
    const auto folder = resource.substr(0, resource.find('/') + 1);
    return std::ranges::any_of(m_resources.textPaths(), [&](auto& text) { return text.starts_with(folder); });
  }

  // Reports mistakes in the component's class, such as a default sprite that does not exist.
  void checkDefaults(Component& component) {
    if (!component.type()) return;
    // SPENDING_CALLS lists functions that cost the player something. Report a listed function that the class
    // does not have.
    for (const auto call : spendingCalls(component.kind())) {
      if (!component.call(call, "", true))
        report("",
               std::string(component.kind()) + " has no call '" + std::string(call) + "' that could spend");
    }
    eachField(*component.type(), dynamic_cast<void*>(&component), [&](const Field& field) {
      if (field.type->kind != Type::Text || field.type->names.empty()) return;
      const auto& name = *static_cast<const std::string*>(field.at);
      // The content of a test may lack the whole top folder of this path. That is no error.
      if (field.type->names == "resource" && !hasFolderOf(name)) return;
      const auto problem = name.empty() ? "" : problemWithName(field.type->names, name);
      if (!problem.empty())
        report("", ":" + std::string(component.kind()) + " " + std::string(field.name) + ": " + problem);
    });
  }

  // Returns the valid names of a kind, such as "text style", or of a table's rows; null if `kind` is neither.
  const Names* namesOf(std::string_view kind) {
    if (const auto known = knownNames().find(kind);
        known != knownNames().end() && !known->second.table.empty())
      kind = known->second.table;
    if (const auto seen = m_names.find(kind); seen != m_names.end()) return &seen->second;
    Names names;
    if (const auto known = knownNames().find(kind); known != knownNames().end()) {
      for (auto& name : known->second.all()) names.insert(std::move(name));
    } else if (m_resources.lines(kind)) {
      names = sortedRowNamesIn(m_resources, kind);
    } else {
      return nullptr;
    }
    return &m_names.emplace(kind, std::move(names)).first->second;
  }

  // Returns an error message if `call` names an unknown function; otherwise an empty text.
  std::string problemWithCall(const Reader& reader, std::string_view call) const {
    const auto name = call.substr(0, call.find(','));
    const auto answers = [&](auto& component) { return component->call(name, "", true); };
    bool whole = false;
    for (const SceneObject* object = reader.object; object; object = object->parent()) {
      if (std::ranges::any_of(object->components(), answers)) return "";
      whole |= std::ranges::any_of(object->components(), [](auto& c) { return c->kind() == "Canvas"; });
    }
    // Without a Canvas, the file is only a part of a screen. Its buttons can call functions of components in
    // other files.
    if (!whole && std::ranges::any_of(m_oneOfEach, answers)) return "";
    return "no component here or above has a call '" + std::string(name) + "'";
  }

  Resources& m_resources;
  const std::string_view m_folder;
  Clock m_clock;
  Scene m_scene{m_clock};
  std::vector<Component*> m_oneOfEach;
  // The valid names of each kind. For the kind "text style", these are the names of all text styles.
  std::map<std::string, Names, std::less<>> m_names;
  // Kinds of names that no registerNames() has registered. Each kind is reported only once.
  Names m_unknownKinds;
  std::vector<std::pair<std::string, const Description*>> m_referred;
  std::map<std::string, std::vector<Problem>> m_problems;  // the problems, by the path of their file
};
}  // namespace

std::vector<std::string> rowNamesIn(const Resources& resources, std::string_view resource) {
  std::vector<std::string> names;
  const Node* file = resources.lines(resource);
  if (!file) return names;
  for (auto& line : file->items) {
    if (line.name != "columns" && line.name != "defaults") names.push_back(removeQuotesAndEscapes(line.name));
    for (auto& row : line.items) {
      if (line.name == "columns" && row.kind == Node::Line) names.push_back(removeQuotesAndEscapes(row.name));
    }
  }
  return names;
}
std::set<std::string, std::less<>> sortedRowNamesIn(const Resources& resources, std::string_view resource) {
  const auto rows = rowNamesIn(resources, resource);
  return {rows.begin(), rows.end()};
}

bool registerNames(std::string_view kind, AllNames all) {
  knownNames()[kind].all = std::move(all);
  return true;
}
bool registerNameCheck(std::string_view kind, NameExists exists) {
  knownNames()[kind].exists = std::move(exists);
  return true;
}
bool registerRowNames(std::string_view kind, std::string_view table) {
  return knownNames().insert_or_assign(kind, KnownNames{{}, {}, table}).second;
}
void checkNamesExist(const std::vector<KindAndName>& expected) {
  if (!Check::running)
    throw std::logic_error(
        "checkNamesExist() works only during the content check: call it in checkContent()");
  std::string problems;
  for (auto& [kind, name] : expected) {
    const auto problem = Check::running->problemWithName(kind, name);
    if (!problem.empty()) problems += (problems.empty() ? "" : "; ") + problem;
  }
  if (!problems.empty()) throw std::runtime_error(problems);
}
void checkNameDuringContentCheck(std::string_view kind, std::string_view name) {
  if (Check::running) checkNamesExist({{kind, std::string(name)}});
}
bool isNameInCheckedContent(std::string_view kind, std::string_view name) {
  return Check::running && Check::running->problemWithName(kind, name).empty();
}
bool registerTableRule(std::string_view table, RuleOfTables rule) {
  rules().emplace_back(table, rule);
  return true;
}
void registerNeededName(KindAndName name, std::source_location askedBy) {
  needs().push_back({std::move(name), askedBy});
}

bool registerContentFile(Description description) {
  descriptions().push_back(description);
  return true;
}

std::vector<std::string> checkContent(Resources& resources, std::string_view folder,
                                      const WarningListener& doubts) {
  Check check(resources, folder);
  check.doubts = doubts;
  return check.run();
}
std::set<std::string, std::less<>> namesUsedIn(Resources& resources, std::string_view kind,
                                               std::string_view folder) {
  Check check(resources, folder);
  check.kindToCollect = kind;
  check.run();
  return std::move(check.collected);
}
