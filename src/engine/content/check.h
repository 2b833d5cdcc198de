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
// Checks content/, or one `folder` in it, and returns the problems. If `doubts` is given, warnings go there
// instead.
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
// Tells the content check all valid names of a kind, such as "sprite".
bool registerNames(std::string_view kind, AllNames);
// Tells the content check how to find out whether a name exists, here the name of a sprite:
//   const bool known = registerNameCheck("sprite", [](auto name) { return bool(getSprite(name)); });
bool registerNameCheck(std::string_view kind, NameExists);
// Tells the content check which table lists all things of one kind, here all effects:
//   const bool known = registerRowNames("effect", "Effects/effects");
bool registerRowNames(std::string_view kind, std::string_view table);

struct KindAndName {
  std::string_view kind;
  std::string name;
};
// Throws if one of the names does not exist. Call it in checkContent() of a record:
//   checkNamesExist({{MonsterSkillData::table, m_id}, {"resource", "Prefabs/Monsters/Dino"}});
void checkNamesExist(const std::vector<KindAndName>&);
// Throws if the name does not exist. Does nothing outside the content check, so the game can call it, too.
void checkNameDuringContentCheck(std::string_view kind, std::string_view name);
// Whether the checked content has this name, for example a sprite if `kind` is "sprite". False outside a
// content check.
bool isNameInCheckedContent(std::string_view kind, std::string_view name);

using RuleOfTables = void (*)(Resources&);
// Adds a rule for `table` to the content check: a function that throws if the table breaks the rule. Example:
// const bool asked = registerTableRule(MonsterData::table, checkMonstersCanBeWon);
bool registerTableRule(std::string_view table, RuleOfTables);

// Registers a name that code uses, so that the content check reports it if it does not exist.
void registerNeededName(KindAndName, std::source_location askedBy);
// A name that code uses. The content check reports it if it does not exist:
//   const Needed<CostId> respecPrice("cost_skill_tree_respec");
template <class N>
struct Needed : N {
  explicit Needed(const char* name, std::source_location askedBy = std::source_location::current())
      : N(name) {
    registerNeededName({N::referencedKind(), name}, askedBy);
  }
};

// Says how to check a content file that holds a table or a record, not scene objects.
struct Description {
  // Which files the description is for: a path, a folder with a slash at its end, or a kind such as
  // "animation graph".
  std::string_view path;
  bool isTable;
  const Type& type;
  std::shared_ptr<void> (*make)();
  // Makes the table from all its rows, as the game does. Throws if the rows do not fit together.
  void (*use)(void* rows) = nullptr;
  // Throws if the field's value is wrong. Called for whole records, too: the Field then has no name.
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
// Tells the content check which files contain a Record: one file, a folder such as "Materials/", or a kind
// such as "animation graph".
template <class Record>
bool registerRecordToCheck(std::string_view pathOrKind) {
  return registerContentFile({pathOrKind, false, typeOf<Record>(),
                              []() -> std::shared_ptr<void> { return std::make_shared<Record>(); }});
}
