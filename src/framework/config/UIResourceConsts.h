/*
 * Gives the shared picture keys names that the compiler checks: a slip in a constant's name
 * doesn't build, while a slip in a bare string would go unnoticed until the look-up. The strings
 * have to match the table's keys character for character, so a key must change here and in the
 * data together. As inline constants they can be included in many sources without clashing.
 */
#pragma once

/// Keys of pictures that many features share, in the static data's table of interface resources.
namespace UIResourceConsts {

inline constexpr const char* NO_CULTS_ICON = "NO_CULTS_ICON";
inline constexpr const char* NO_CULTS_BG = "NO_CULTS_BG";
inline constexpr const char* NO_RANG_BG = "NO_RANG_BG";
inline constexpr const char* ZERO_RANG_BG = "ZERO_RANG_BG";
inline constexpr const char* NO_COLLECTION_MEDAL = "NO_COLLECTION_MEDAL";
inline constexpr const char* NO_COLLECTION_AVATAR = "NO_COLLECTION_AVATAR";
inline constexpr const char* SLOT_MACHINE_QUESTION = "SLOT_MACHINE_QUESTION";
inline constexpr const char* SLOT_MACHINE_PRESENT = "SLOT_MACHINE_PRESENT";
inline constexpr const char* BOSS_PLACEHOLDER = "BOSS_PLACEHOLDER";
inline constexpr const char* MENU_BONUSES = "MENU_BONUSES";
inline constexpr const char* MENU_BONUSES_GO = "MENU_BONUSES_GO";
inline constexpr const char* ACCOUNTS_ENTRY_POINT = "ACCOUNTS_ENTRY_POINT";
inline constexpr const char* TUTORIAL_SOUND_ON = "TUTORIAL_SOUND_ON";
inline constexpr const char* TUTORIAL_SOUND_OFF = "TUTORIAL_SOUND_OFF";
inline constexpr const char* BUILDING_PROCESS = "BUILDING_PROCESS";
inline constexpr const char* MANA_BOOST_ICON_FOR_PRICE = "MANA_BOOST_ICON_FOR_PRICE";
inline constexpr const char* CLAN_MARKER = "CLAN_MARKER";
inline constexpr const char* WORLD_AXIS = "WORLD_AXIS";
inline constexpr const char* COLOSSUS_RATING_POINTS_32 = "COLOSSUS_RATING_POINTS_32";
inline constexpr const char* BANK_OPTION_CONTEXTMENU_ITEM_GOOGLE = "BANK_OPTION_CONTEXTMENU_ITEM_GOOGLE";
inline constexpr const char* BANK_OPTION_CONTEXTMENU_ITEM_ZN_BANK = "BANK_OPTION_CONTEXTMENU_ITEM_ZN_BANK";
// The keys ending in 2 stand beside those without it and don't replace them; both sets are
// separate entries.
inline constexpr const char* NO_CULTS_ICON2 = "NO_CULTS_ICON2";
inline constexpr const char* NO_CULTS_BG2 = "NO_CULTS_BG2";
inline constexpr const char* NO_CULTS_NICK_BG_BG = "NO_CULTS_NICK_BG_BG";
// The one constant whose value differs from its name. Look-ups go by the value, so its spelling
// has to stay as the table has it.
inline constexpr const char* RICH_TEXT_DEFAUL_SPRITE_ASSET = "TEXT_MESH_PRO_DEFAUL_SPRITE_ASSET";
inline constexpr const char* WORLD_CLOUDS_EVENING_STYLE = "WORLD_CLOUDS_EVENING_STYLE";
inline constexpr const char* WORLD_MISC_EVENING_STYLE = "WORLD_MISC_EVENING_STYLE";

}  // namespace UIResourceConsts
