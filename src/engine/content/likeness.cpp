#include "engine/content/likeness.h"

#include <algorithm>

#include "engine/content/did_you_mean.h"

namespace {
bool isPairNamed(const Node& node, std::string_view name) {
  return node.kind == Node::Pair && node.name == name;
}

// Whether `written` names the same line or value as `copied`, which was inherited through `like=`.
bool overrides(const Node& written, const Node& copied) {
  if (written.kind != copied.kind || written.name != copied.name) return false;
  // Also compare the words after the name: several lines can have the same name, such as "DealDamage".
  return written.kind != Node::Line ||
         std::ranges::equal(written.words(), copied.words(), {}, &Node::value, &Node::value);
}

[[noreturn]] void failUnknown(const Node& change, const Node& base) {
  std::vector<std::string_view> known;
  for (auto& item : base.items) {
    if (item.kind == change.kind) known.push_back(item.name);
  }
  const std::string name = (change.kind == Node::Part ? ":" : "") + std::string(change.name);
  const std::string remedy = change.mark == '-' ? "" : " (to add it, write +" + name + ")";
  throw ContentError(change,
                     "'" + name + "' is not in the copied lines" + remedy + didYouMean(change.name, known));
}

constexpr int deepest = 100;

// Subtracts the lines and values in `copied` from `copiesLeft`, the number that `like=` may still copy.
// Throws if too few are left, or if the lines are nested too deep.
void subtractCopied(const Node& copied, size_t& copiesLeft, const Node& asked, int depth = 1) {
  // Without this limit, a few lines that copy each other could grow into millions.
  if (copiesLeft == 0) throw ContentError(asked, "the copies of `like=` grow too large");
  if (depth > deepest) throw ContentError(asked, "the copies of `like=` are nested too deep");
  --copiesLeft;
  for (auto& item : copied.items) subtractCopied(item, copiesLeft, asked, depth + 1);
}

// Returns `base` with the changes that `made` contains. Inherited items keep their order, and new ones
// follow.
Node applyChanges(const Node& base, Node made) {
  std::vector<Node> own = std::exchange(made.items, {});
  made.items.reserve(base.items.size() + own.size());
  const auto isWord = [](const Node& item) { return item.kind == Node::Word; };
  const bool hasWords = !own.empty() && isWord(own.front());
  std::ranges::copy_if(hasWords ? own : base.items, std::back_inserter(made.items), isWord);

  std::vector<Node*> changes;
  for (auto& item : own) {
    if (!isWord(item)) changes.push_back(&item);
  }
  for (auto& inherited : base.items) {
    if (isWord(inherited)) continue;
    const auto found =
        std::ranges::find_if(changes, [&](Node* c) { return c->mark != '+' && overrides(*c, inherited); });
    if (found == changes.end()) {
      made.items.push_back(inherited);
      continue;
    }
    Node& with = **found;
    changes.erase(found);
    if (with.mark == '-') continue;
    const bool whole = with.kind == Node::Pair || with.mark == '=';
    made.items.push_back(whole ? std::move(with) : applyChanges(inherited, std::move(with)));
  }
  for (Node* added : changes) {
    if (added->mark == '-' || (added->kind == Node::Line && added->mark != '+')) failUnknown(*added, base);
    added->mark = 0;
    made.items.push_back(std::move(*added));
  }
  return made;
}

const Node& findLineNamedBy(const Node& like, std::span<const Node> above) {
  for (auto& line : above) {
    if (line.kind == Node::Line && line.name == like.value) return line;
  }
  std::vector<std::string_view> known;
  for (auto& line : above) {
    if (line.kind == Node::Line) known.push_back(line.name);
  }
  throw ContentError(like, "no '" + std::string(like.value) + "' stands above in this block" +
                               didYouMean(like.value, known));
}

void resolveLike(Node& line, std::span<const Node> above, const FindLikeness& find, size_t& copiesLeft) {
  for (size_t i = 0; i < line.items.size(); ++i)
    resolveLike(line.items[i], {line.items.data(), i}, find, copiesLeft);

  const auto like = std::ranges::find_if(line.items, [](auto& item) { return isPairNamed(item, "like"); });
  if (like == line.items.end()) return;
  const Node asked = *like;
  line.items.erase(like);
  const bool isFile = asked.value.find('/') != asked.value.npos;
  const char mark = line.mark;
  const Node& base = isFile ? find(asked.value, asked) : findLineNamedBy(asked, above);
  subtractCopied(base, copiesLeft, asked);
  line = applyChanges(base, std::move(line));
  line.mark = mark ? mark : '=';
}

void refuseUnusedRemovals(const Node& line) {
  if (line.mark == '-')
    throw ContentError(line, "'-" + std::string(line.name) + "': nothing is inherited here");
  for (auto& item : line.items) refuseUnusedRemovals(item);
}
}  // namespace

void resolveLikes(Node& lines, const FindLikeness& find, size_t& copiesLeft) {
  subtractCopied(lines, copiesLeft, lines);
  resolveLike(lines, {}, find, copiesLeft);
  refuseUnusedRemovals(lines);
}
