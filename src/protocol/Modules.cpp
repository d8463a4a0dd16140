/*
 * Answers which enum numbers a module's commands and pushes, and which messages travel under each
 * number. The text tables are resolved against the generated schema once, at the first lookup,
 * into a map by module id with nested maps by command and push number. Later lookups only read
 * that map. A module id without a row resolves to an empty entry, so queries for it answer null
 * and names fall back to numbers. The messages handed out are shared prototypes owned by protobuf:
 * callers make new instances from them and neither change nor delete them.
 */
#include "protocol/Modules.h"

#include <google/protobuf/descriptor.h>
#include <google/protobuf/message.h>

#include <stdexcept>
#include <string_view>
#include <unordered_map>

#include "protocol/ConstsServices.pb.h"
#include "protocol/Names.h"
#include "protocol/Tables.h"

namespace protocol {
namespace {

using namespace google::protobuf;
using enum consts::Services;

// Names stand without the leading "protocol.", which FullName adds. An empty pushes name means
// that the module has no such enum; commands must be filled, since an empty name there throws
// while the map is built.
struct ModuleRow {
  int id;
  std::string_view commands;
  std::string_view pushes;
};

// Party combat shares the numbers of combat, not its messages.
constexpr ModuleRow MODULES[] = {
    {SYSTEM, "system.SystemCommands", "system.SystemEvents"},
    {AUTH, "auth.AuthCommands", "auth.AuthEvents"},
    {MAIN, "main.MainCommands", "main.MainEvents"},
    {WORLD, "world.WorldCommands", "world.WorldEvents"},
    {TREE, "tree.TreeCommands", "tree.TreeEvents"},
    {SHOP, "shop.ShopCommands", "shop.ShopEvents"},
    {SCHOOL, "school.SchoolCommands", "school.SchoolEvents"},
    {CAVE, "cave.CaveCommands", "cave.CaveEvents"},
    {STONE_GAME, "combat.CombatCommands", "combat.CombatEvents"},
    {SERVICE, "services.ServicesCommands", "services.ServiceEvents"},
    {TOURNAMENT, "tournaments.TournamentCommands", "tournaments.TournamentEvents"},
    {RATING, "rating.RatingCommands", "rating.RatingEvents"},
    {CLANS, "clans.ClansCommands", "clans.ClansEvents"},
    {CLAN_ISLAND, "clanIsle.ClanIsleCommands", "clanIsle.ClanIsleEvents"},
    {MAGIC_TOWER, "magicTower.MagicTowerCommands", "magicTower.MagicTowerEvents"},
    {CLAN_WARS, "clanWar.ClanWarCommands", "clanWar.ClanWarEvents"},
    {SMALL_GAME, "small_games.SmallGamesCommands", "small_games.SmallGamesEvents"},
    {CHAT, "chat.ChatCommands", "chat.ChatEvents"},
    {EVENTS, "events.EventsCommands", "events.EventsEvents"},
    {BLITZ_TOURNAMENT, "blitz_tournaments.Commands", "blitz_tournaments.BlitzTournamentEvents"},
    {TUTORIAL, "tutorial.TutorialCommands", ""},
    {AUCHAN, "auchan.AuchanCommands", ""},
    {CRAFT, "craft.CraftCommands", "craft.CraftEvents"},
    {SOCIAL, "social.SocialCommands", "social.SocialEvents"},
    {DUEL, "duel.DuelCommands", "duel.DuelEvents"},
    {BALANCE, "balance.BalanceCommands", "balance.BalanceEvents"},
    {LOCATION, "location.LocationCommands", ""},
    {COLLECTIONS, "collections.CollectionsCommands", ""},
    {BOSS, "boss.Commands", "boss.Events"},
    {DAILY_QUESTS, "daily_quests.DailyQuestsCommands", ""},
    {PARTY_COMBAT, "combat.CombatCommands", "combat.CombatEvents"},
    {COLOSSUS, "colossus.ColossusCommands", "colossus.ColossusEvent"},
    {NOTIFIER, "notifier.Commands", ""},
    {AUTH2, "auth2.Commands", "auth2.Events"},
    {TOKENATOR, "tokenator.Commands", "tokenator.Events"},
    {THEMEDUEL, "themeduel.ThemeDuelCommands", "themeduel.ThemeduelEvents"},
    {PORTAL, "portal.PortalCommands", "portal.PortalEvents"},
    {ANNOUNCEMENTS, "announcements.AnnouncementsCommands", "announcements.AnnouncementsEvents"},
};

std::string FullName(std::string_view name) { return "protocol." + std::string(name); }

// The tables name everything by text: a slip in one ends the first lookup of any row, so no test misses it.
template <class T>
T* Found(T* found, std::string_view name) {
  return found ? found : throw std::logic_error("The schema has no " + std::string(name));
}

// Goes from name to descriptor to prototype. The generated factory keeps its prototypes until the
// program ends, so the bare pointers can stay in the map.
const Message* FindMessage(std::string_view name) {
  const Descriptor* type = DescriptorPool::generated_pool()->FindMessageTypeByName(FullName(name));
  return MessageFactory::generated_factory()->GetPrototype(Found(type, name));
}

// The type must not be null, as it is used before Found checks anything. A row in Pushes()
// therefore needs a module whose pushes name is filled in MODULES.
int NumberOf(const EnumDescriptor* type, std::string_view member) {
  return Found(type->FindValueByName(std::string(member)), member)->number();
}

struct Module {
  const EnumDescriptor* commands = nullptr;
  const EnumDescriptor* pushes = nullptr;
  std::unordered_map<int, Exchange> exchanges;
  std::unordered_map<int, const Message*> pushMessages;
};

// MODULES has to be read first: the rows of the other two tables find their module with at(),
// which throws for an id that has no entry yet, and take their numbers from the enums stored
// there.
std::unordered_map<int, Module> BuildModules() {
  const DescriptorPool& pool = *DescriptorPool::generated_pool();
  std::unordered_map<int, Module> modules;
  for (const ModuleRow& row : MODULES) {
    Module& module = modules[row.id];
    module.commands = Found(pool.FindEnumTypeByName(FullName(row.commands)), row.commands);
    if (!row.pushes.empty()) module.pushes = Found(pool.FindEnumTypeByName(FullName(row.pushes)), row.pushes);
  }
  for (const ExchangeRow& row : Exchanges()) {
    Module& module = modules.at(row.module);
    // Numbers are unique only within a module, hence a map in each. Only the request may be empty;
    // an empty answer throws in FindMessage. If two rows name the same command, the later one
    // wins.
    module.exchanges[NumberOf(module.commands, row.command)] = {
        row.request.empty() ? nullptr : FindMessage(row.request), FindMessage(row.answer)};
  }
  for (const PushRow& row : Pushes()) {
    Module& module = modules.at(row.module);
    module.pushMessages[NumberOf(module.pushes, row.push)] = FindMessage(row.message);
  }
  return modules;
}

const Module& FindModule(int id) {
  // Built once, even if several threads come first together. If building throws, the static stays
  // unset and the next lookup tries again. Nothing changes the map afterwards, so references into
  // it stay valid.
  static const std::unordered_map<int, Module> MODULE_BY_ID = BuildModules();
  static const Module NONE;
  const auto found = MODULE_BY_ID.find(id);
  return found == MODULE_BY_ID.end() ? NONE : found->second;
}

// Without an enum the bare number stands after the dot: TUTORIAL has no pushes, so its push 5
// reads "Tutorial.5".
std::string MemberName(int module, const EnumDescriptor* type, int value) {
  return ProgramName(static_cast<consts::Services>(module)) + "." +
         (type ? ProgramName(*type, value) : std::to_string(value));
}

}  // namespace

const EnumDescriptor* FindCommands(int module) { return FindModule(module).commands; }
const EnumDescriptor* FindPushes(int module) { return FindModule(module).pushes; }

std::string CommandName(int module, int command) { return MemberName(module, FindCommands(module), command); }
std::string PushName(int module, int push) { return MemberName(module, FindPushes(module), push); }

// An unknown module needs no check of its own: its map is empty, so the search ends in the same
// pair of nulls as for an unknown command.
Exchange FindExchange(int module, int command) {
  const auto& exchanges = FindModule(module).exchanges;
  const auto found = exchanges.find(command);
  return found == exchanges.end() ? Exchange{} : found->second;
}

const Message* FindPushMessage(int module, int push) {
  const auto& messages = FindModule(module).pushMessages;
  const auto found = messages.find(push);
  return found == messages.end() ? nullptr : found->second;
}

}  // namespace protocol
