/*
 * Holds the names of user properties in one place, so that listeners needn't repeat the text. A
 * full name goes as it stands to SetUserProperty and its kin in IAnalyticsApi; a prefix is first
 * joined with an id, as AccountProperty does. The text is what the services get, so changing one
 * letter makes another property, while a constant's own name can change freely.
 */
#pragma once

#include <string_view>

/// The user properties that listeners set, as they are sent.
namespace AnalyticsUserPropertyNames {

// The views point to literals, which last as long as the program, so holding on to one is fine.
inline constexpr std::string_view REGISTRATION_DATE = "registation_date";
inline constexpr std::string_view REGISTRATION_TS = "registation_ts";
inline constexpr std::string_view NICK = "nick";
inline constexpr std::string_view LEVEL = "level";
inline constexpr std::string_view EXP = "exp";
inline constexpr std::string_view APR_ID = "apr_id";
inline constexpr std::string_view CULT_ID = "cult_id";
inline constexpr std::string_view RANK_ID = "rank_id";
inline constexpr std::string_view CLAN_ID = "clan_id";
inline constexpr std::string_view CLAN_NAME = "clan_name";
inline constexpr std::string_view GENDER_ID = "gender_id";
inline constexpr std::string_view GAME_USER_ID = "game_user_id";
inline constexpr std::string_view ZUK_DEVICE_ID = "zuk_device_id";
inline constexpr std::string_view IS_TESTER = "is_tester";
inline constexpr std::string_view PURCHASE_USD_AMOUNT = "purchase_usd_amount";
inline constexpr std::string_view TREE_LICENCE_COUNT = "tree_licence_count";
// AccountProperty copies the view into a std::string before it appends the number.
inline constexpr std::string_view USER_PLATFORM_PREFIX = "ref_";  // and the id of the platform
inline constexpr std::string_view SETTINGS_MUSIC = "settings_music";
inline constexpr std::string_view SETTINGS_SOUND = "settings_sound";
inline constexpr std::string_view SETTINGS_GUIDE = "settings_guide";
inline constexpr std::string_view SETTINGS_ANIMATED_STONES = "settings_animated_stones";
inline constexpr std::string_view SETTINGS_SPELL_ANIMATIONS = "settings_spell_animations";
inline constexpr std::string_view SETTINGS_WORLD_MOVEMENT_ANIMATIONS = "settings_world_movement_animations";
inline constexpr std::string_view BALANCE_DIAMONDS = "balance_diamonds";
inline constexpr std::string_view BALANCE_CRYSTALS = "balance_crystals";
inline constexpr std::string_view BALANCE_ENERGY = "balance_energy";
inline constexpr std::string_view BALANCE_ONYXES = "balance_onyxes";
inline constexpr std::string_view BALANCE_COLOSSUS_FRAGMENTS = "balance_colossus_fragments";
// AppAnalyticsListener sets this and the graphic device type only when there is a surface, so both
// can be missing for a player.
inline constexpr std::string_view SYSTEM_MAX_TEXTURE_SIZE = "system_max_texture_size";
// Filled with the English name of the language, without a region, rather than with a code.
inline constexpr std::string_view SYSTEM_LANG = "system_lang";
inline constexpr std::string_view SYSTEM_GRAPHIC_DEVICE_TYPE = "system_graphic_device_type";
inline constexpr std::string_view CLAN_LEAGUE_ID = "clan_league_id";
inline constexpr std::string_view CLAN_LEAGUE_TITLE = "clan_league_title";
inline constexpr std::string_view CLAN_CHIEF = "clan_chief";
// Not a whole name: with the id 5 it becomes "notification_group_enabled_5".
inline constexpr std::string_view NOTIFICATION_GROUP_PREFIX = "notification_group_enabled_";  // and its id
inline constexpr std::string_view NOTIFICATION_CHANNEL_PREFIX =
    "notification_channel_enabled_";  // and its id

}  // namespace AnalyticsUserPropertyNames
