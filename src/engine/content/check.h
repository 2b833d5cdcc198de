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
// Returns the problems in this content. Warnings go to `doubts` instead if it is given.
std::vector<std::string> checkContent(Resources&, std::string_view folder = {},
                                      const WarningListener& doubts = {});
// Returns all names of a kind, such as "sprite", that the files in this folder use.
std::set<std::string, std::less<>> namesUsedIn(Resources&, std::string_view kind, std::string_view folder);

// Returns the names of a table's rows; empty if there is no such table.
std::vector<std::string> rowNamesIn(const Resources&, std::string_view resource);
std::set<std::string, std::less<>> sortedRowNamesIn(const Resources&, std::string_view resource);

using AllNames = std::function<std::vector<std::string>()>;
using NameExists = std::function<bool(std::string_view)>;
// Tells the content check all valid names of a kind, such as "sprite".
bool registerNames(std::string_view kind, AllNames);
// Registers how to find out whether a name, for example of a sprite, exists.
bool registerNameCheck(std::string_view kind, NameExists);
// Registers the table that has all valid names of a kind, such as "effect".
bool registerRowNames(std::string_view kind, std::string_view table);

struct KindAndName {
  std::string_view kind;
  std::string name;
};
// Throws if one of the names does not exist. Call it only in a content check.
void expectNamesExist(const std::vector<KindAndName>&);
// Throws if the name does not exist, but only during a content check.
void expectNameExistsDuringCheck(std::string_view kind, std::string_view name);
// Whether the content being checked has this name; false outside a check.
bool isNameInCheckedContent(std::string_view kind, std::string_view name);

using RuleOfTables = void (*)(Resources&);
// Registers a rule for a table: a function that throws if the table's rows break it.
bool registerTableRule(std::string_view table, RuleOfTables);

// Registers a name that code uses, so that the content check looks for it.
void registerNeededName(KindAndName, std::source_location askedBy);
// A name that code uses, and for which the content check looks.
template <class N>
struct Needed : N {
  explicit Needed(const char* name, std::source_location askedBy = std::source_location::current())
      : N(name) {
    registerNeededName({N::kindOfName(), name}, askedBy);
  }
};

// Says how to check a content file that holds a table or a record, not scene objects.
struct Description {
  std::string_view path;  // a file, a folder such as "Materials/", or a kind such as "animation graph"
  bool isTable;
  const Type& type;
  std::shared_ptr<void> (*make)();
  // Tries to make the table from its rows; throws if these do not fit together.
  void (*use)(void* rows) = nullptr;
  // Throws if a field's value is wrong. For a whole record, the Field has no name.
  void (*expect)(const Field&) = nullptr;
};
bool registerContentFile(Description);

// Registers the file of a table, so that the content check reads it.
template <class Row>
bool registerTableToCheck(std::string_view path) {
  using Rows = std::vector<Row>;
  return registerContentFile(
      {path, true, typeOf<Rows>(), []() -> std::shared_ptr<void> { return std::make_shared<Rows>(); }});
}
// Tells the content check which files contain one record each.
template <class Record>
bool registerRecordToCheck(std::string_view pathOrKind) {
  return registerContentFile({pathOrKind, false, typeOf<Record>(),
                              []() -> std::shared_ptr<void> { return std::make_shared<Record>(); }});
}
