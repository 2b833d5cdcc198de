#pragma once
#include <functional>
#include <memory>
#include <set>
#include <source_location>
#include <string>
#include <string_view>
#include <vector>

#include "engine/fields/fields.h"

class Resources;

using WarningListener = std::function<void(std::string)>;
// Reads the text files below content/ and looks up every name, path, reference and call in them. Returns a
// line for each problem. Warnings, such as a missing sprite, are in the result, too, unless `doubts` is
// given: then that is called with each warning instead. If `folder` is given, such as "Data/", files in other
// folders are left out.
std::vector<std::string> checkContent(Resources&, std::string_view folder = {},
                                      const WarningListener& doubts = {});
// Returns all names of a kind, such as "sprite", that the files in this folder use.
std::set<std::string, std::less<>> namesUsedIn(Resources&, std::string_view kind, std::string_view folder);

// Returns the names of a table's rows, in their order. Empty if there is no such table.
std::vector<std::string> rowNamesIn(const Resources&, std::string_view resource);
// Returns the names of a table's rows, sorted alphabetically. Empty if there is no such table.
std::set<std::string, std::less<>> sortedRowNamesIn(const Resources&, std::string_view resource);

using AllNames = std::function<std::vector<std::string>()>;
using NameExists = std::function<bool(std::string_view)>;
// Tells the content check which names of a kind exist, such as all names of sounds. Each kind must be
// registered with this, registerNameCheck() or registerRowNames(). Exceptions are resources, paths of tables,
// and kinds given to registerRecordToCheck().
bool registerNames(std::string_view kind, AllNames);
// Tells the content check how to find out whether a name of a kind exists. If names of this kind are also
// registered with registerNames(), these only serve to suggest the name that was meant.
//   const bool known = registerNameCheck("sprite", [](auto name) { return bool(findSprite(name)); });
bool registerNameCheck(std::string_view kind, NameExists);
// Makes the rows of a table the valid names of a kind. For example, a name of the kind "text" must be a row
// of "Localisation/strings_English".
bool registerRowNames(std::string_view kind, std::string_view table);

struct KindAndName {
  std::string_view kind;
  std::string name;
};
// Throws if one of the names does not exist. Call it in checkContent() of a record whose id must also exist
// in other tables or files:
//   expectNamesExist({{MonsterSkillData::table, m_id}, {"resource", "Prefabs/Monsters/Dino"}});
void expectNamesExist(const std::vector<KindAndName>&);
// Like expectNamesExist(), but does nothing while the game runs. For functions that are also called outside
// the content check.
void expectNameDuringCheck(std::string_view kind, std::string_view name);
// Whether the content that is being checked has this name of this kind. Always false outside a content check,
// so call it only in functions that registerNameCheck() registers, and in checkContent() of a record.
bool isNameInCheckedContent(std::string_view kind, std::string_view name);

using RuleOfTables = void (*)(Resources&);
// Registers a function that checks the rows of one or several tables, and throws if they break a rule. The
// content check calls this function if there is a table with the path `table`.
//   const bool asked = registerTableRule(MonsterData::table, expectMonstersCanBeWon);
bool registerTableRule(std::string_view table, RuleOfTables);

// Registers a name that code uses, so that the content check reports it if it does not exist:
//   const Needed<CostId> respecPrice("cost_skill_tree_respec");
void registerNeededName(KindAndName, std::source_location askedBy);
template <class N>
struct Needed : N {
  explicit Needed(const char* name, std::source_location askedBy = std::source_location::current())
      : N(name) {
    registerNeededName({N::nameKind(), name}, askedBy);
  }
};

// Describes a content file with a table or a record, not one with scene objects. A path that ends with a
// slash means all files in that folder.
struct Description {
  std::string_view path;
  bool isTable;
  const Type& type;
  std::shared_ptr<void> (*make)();
  // Makes the table from all its rows, as the game does. Throws if the rows do not fit together.
  void (*use)(void* rows) = nullptr;
  // Checks one record or value. Called with every record in the file, as a Field without a name, and then
  // with every value in that record. Throws if the record or value is wrong.
  void (*expect)(const Field&) = nullptr;
};
bool registerContentFile(Description);

// Registers the file of a table, so that the content check reads it:
//   const bool known = registerTableToCheck<MonsterData>("Data/DatabaseObjects/MonsterDatabase");
template <class Row>
bool registerTableToCheck(std::string_view path) {
  using Rows = std::vector<Row>;
  return registerContentFile(
      {path, true, typeOf<Rows>(), []() -> std::shared_ptr<void> { return std::make_shared<Rows>(); }});
}
// Registers content files with one record each, so that the content check reads them. `pathOrKind` is the
// path of a file, or that of a folder with a slash at its end.
//
// It can also be a kind of names, such as "animation graph". The check then reads each file that content
// names in a field of the type Name<"animation graph">.
template <class Record>
bool registerRecordToCheck(std::string_view pathOrKind) {
  return registerContentFile({pathOrKind, false, typeOf<Record>(),
                              []() -> std::shared_ptr<void> { return std::make_shared<Record>(); }});
}
