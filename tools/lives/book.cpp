#include "book.h"

#include <algorithm>
#include <cmath>
#include <sstream>

#include "data/economy/rewards.h"
#include "data/tables/database_system.h"
#include "engine/content/resources.h"

namespace {
// Whether this amount, such as "rank+", can only grow: the "+" in its name says so.
bool onlyGrows(const std::string& name) { return name.find('+') != name.npos; }
// Whether `name` stands for a reward to claim, such as "letter:welcome".
bool isRewardName(const std::string& name) {
  return name.starts_with("letter:") || name.starts_with("chest:") || name.starts_with("hunt:");
}
// Whether this amount belongs to a campaign that is not played now, such as "boosts@city" during a hunt.
bool isOfOtherCampaign(const std::string& name, const Holdings& has) {
  const size_t place = name.find('@');
  return place != name.npos && !has.contains("boosts" + name.substr(place));
}

void add(Holdings& to, const Holdings& effect) {
  for (auto& [name, amount] : effect)
    to[name] = onlyGrows(name) ? std::max(to[name], amount) : to[name] + amount;
}

Holdings amountsInReward(std::string_view id) {
  static const data::DatabaseSystem tables(resources());
  const auto* row = tables.GetDatabase<data::RewardsDatabase>().GetDefinitionByStringId(id);
  if (!row) throw std::runtime_error("there is no reward " + std::string(id));
  return {{"gems", row->m_currencyPremium},
          {"snacks", row->m_potionXp},
          {"potions", row->m_potionFrenzy + row->m_potionRevive},
          {"parts", row->m_monsterMaterialCount}};
}

// Whether the player has paid something, and whether he has got something. Used where exact amounts cannot be
// predicted.
struct Exchange {
  bool isPaid = false, hasCome = false;
  void noteSignOf(double amount) {
    isPaid |= amount < 0;
    hasCome |= amount > 0;
  }
};
}  // namespace

std::string written(const Holdings& holdings) {
  std::ostringstream out;
  for (auto& [name, amount] : holdings) out << name << ' ' << std::llround(amount) << ' ';
  return out.str();
}
Holdings parseHoldings(const std::string& text) {
  Holdings holdings;
  std::istringstream in(text);
  std::string name;
  for (double amount = 0; in >> name >> amount;) holdings[name] = amount;
  return holdings;
}
Holdings difference(const Holdings& before, const Holdings& after) {
  Holdings changed;
  for (auto& [name, old] : before) {
    const auto found = after.find(name);
    // If the player claims a reward whose arrival was not recorded, the reward's amount falls below 0. Count
    // that as 0.
    const double had = isRewardName(name) ? std::max(old, 0.0) : old;
    const bool isGone = found == after.end() && isRewardName(name) && !isOfOtherCampaign(name, after);
    if (found == after.end() && !isGone) continue;
    const double change = (isGone ? 0 : found->second) - had;
    if (change < 0 || (change > 0 && !onlyGrows(name))) changed[name] = change;
  }
  return changed;
}

void Book::recordEffect(const std::string& line, const Holdings& effect) {
  if (effect.empty()) return;
  const auto [known, isNew] = learnt.emplace(line, ActionEffect{effect});
  if (isNew) return;
  auto& [usual, unknown] = known->second;
  for (auto& [name, amount] : effect)
    if (usual.try_emplace(name, amount).second) unknown.insert(name);
  for (auto& [name, amount] : usual)
    if (!effect.contains(name) || effect.at(name) != amount) unknown.insert(name);
}

void Book::removeHuntEntries(Holdings& effect) {
  std::erase_if(effect, [this](auto& one) {
    if (!one.first.starts_with("hunt:")) return false;
    if (one.second < 0) m_endedDuringAction.insert(one.first);
    return true;
  });
}

void Book::recordAction(char phone, double when, const std::string& line, const Holdings& effect) {
  recordEffect(line, effect);
  m_entries.push_back({phone, when, {effect}, true, true});
}
void Book::recordLocalChange(char phone, double when, const Holdings& effect, bool isSure) {
  m_entries.push_back({phone, when, {effect}, isSure});
}
void Book::mayHaveDone(char phone, double when, const std::string& line) {
  const auto usual = m_usual.find(line);
  if (usual == m_usual.end()) return;
  Entry entry{phone, when, usual->second};
  auto& effect = entry.what.effect;
  const auto changesDaily = [](auto& one) {
    return one.first.starts_with("missions:") || one.first.starts_with("chest:");
  };
  const bool endsMission =
      std::ranges::any_of(effect, [](auto& one) { return one.first.starts_with("missions:"); });
  // `effect` was recorded earlier, with the missions and chests of that time. Replace them by those that the
  // player has now.
  std::erase_if(effect, changesDaily);
  for (auto& [name, had] : m_has) {
    if (endsMission && name.starts_with("missions:")) effect[name] = 1;
    if (line == "claim" && name.starts_with("chest:")) effect[name] = -1;
  }
  m_entries.push_back(std::move(entry));
}

void Book::markSaved(char phone, double until) {
  for (auto& entry : m_entries) entry.isSaved |= entry.phone == phone && entry.when < until;
}
void Book::recordLocalSave(char phone, double until) {
  for (auto& entry : m_entries) entry.isKept |= entry.phone == phone && entry.when < until;
}
void Book::invalidateLocalSave(char phone) {
  for (auto& entry : m_entries) entry.isKept &= entry.phone != phone;
}
void Book::markLocalSaveAccepted(char phone) {
  for (auto& entry : m_entries) entry.isSaved |= entry.phone == phone && entry.isKept;
}
void Book::markUnsavedAsUnsure(char phone, bool isFileSafe) {
  for (auto& entry : m_entries)
    if (entry.phone == phone && !entry.isSaved && !(isFileSafe && entry.isKept)) entry.isSure = false;
}

// Returns the prizes that the player may have got from hunts since the last call of checkHoldings().
std::vector<Book::Entry> Book::possibleHuntRewards(const Holdings& should, const Holdings& has) const {
  std::vector<Entry> spoils;
  const auto add = [&spoils, this](const std::string& hunt) {
    Entry prize{.what = {amountsInReward("hunt_rank_50")}};
    if (!hunt.empty()) prize.what.effect[hunt] = -1;
    spoils.push_back(std::move(prize));
    if (m_endedDuringAction.contains(hunt)) spoils.push_back({.what = {{{hunt, -1}}}});
    for (const char* step : {"hunt_step_2", "hunt_step_4"})
      spoils.push_back({.what = {amountsInReward(step)}});
  };
  for (auto& [name, amount] : should)
    if (name.starts_with("hunt:") && amount > 0 && !has.contains(name)) add(name);
  if (m_hasJoinedHunt) add("");
  return spoils;
}

void Book::checkHoldings(const Holdings& has) {
  if (m_has.empty()) return m_has = has, m_entries.clear(), void();
  Holdings should = m_has;
  std::vector<const Entry*> maybe;
  for (auto& entry : m_entries) {
    if (entry.isSure)
      add(should, entry.what.effect);
    else if (!std::ranges::all_of(entry.what.effect, [](auto& one) { return onlyGrows(one.first); }))
      maybe.push_back(&entry);
  }
  // Limits the number of actions that may or may not have happened: all their combinations are tried.
  constexpr size_t most = 12;
  if (maybe.size() > most) maybe.resize(most);
  const auto spoils = possibleHuntRewards(should, has);
  for (auto& one : spoils) maybe.push_back(&one);

  std::string differs;
  for (size_t chosen = 0; chosen < size_t(1) << maybe.size(); ++chosen) {
    Holdings could = should;
    Exchange usual, real;
    std::set<std::string> unknown;
    for (size_t i = 0; i < maybe.size(); ++i) {
      if (!(chosen >> i & 1)) continue;
      for (auto& [name, amount] : maybe[i]->what.effect) {
        if (maybe[i]->what.unknown.contains(name)) {
          usual.noteSignOf(amount), unknown.insert(name);
        } else {
          real.isPaid |= name.starts_with("chest:") && could[name] > 0;
          could[name] += amount;
        }
      }
    }
    std::string found;
    for (auto& [name, amount] : difference(could, has)) {
      if (unknown.contains(name))
        real.noteSignOf(amount);
      else
        found += (found.empty() ? "" : ", ") + name + " " +
                 std::to_string(std::llround(could[name] + amount)) + " in place of " +
                 std::to_string(std::llround(could[name]));
    }
    if (found.empty() && usual.hasCome && real.isPaid && !real.hasCome) found = "paid for nothing";
    if (found.empty() && usual.isPaid && real.hasCome && !real.isPaid) found = "not paid for what came";
    if (found.empty()) {
      differs.clear();
      break;
    }
    if (differs.empty() || found.size() < differs.size()) differs = found;
  }
  if (!differs.empty()) throw Fault(differs);

  // Forget the amounts that the actions in `maybe` change: it is unknown whether these actions have happened.
  for (auto* entry : maybe)
    for (auto& [name, amount] : entry->what.effect) should.erase(name);
  // `has` does not contain the amounts of other campaigns, such as the story's coins during a hunt. Take
  // these from `should`.
  std::erase_if(should, [&](auto& one) { return !isOfOtherCampaign(one.first, has); });
  m_has = has;
  m_has.merge(should);
  m_entries.clear();
  m_hasJoinedHunt = false;
  m_endedDuringAction.clear();
}
