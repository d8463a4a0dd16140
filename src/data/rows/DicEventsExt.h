/*
 * Reads the texts, banners and a sound of chat and event rows by kind constants of the row's own
 * type, with ChatRoomDicExt alone adding a fallback outside the messages.
 */
#pragma once

#include "data/rows/RowContent.h"

namespace ChatBanDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
}  // namespace ChatBanDicExt

namespace ChatRoomDicExt {
std::string GetTitle(const auto& row) {
  // Uses FindText because its pointer tells a missing text from an empty one: a stored "" is
  // returned as it is, and only a missing entry gives way to the row's title field.
  const std::string* title = protocol::FindText(row.messages(), row.TITLE);
  return title ? *title : row.title();
}
}  // namespace ChatRoomDicExt

namespace ChatSmileDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
}  // namespace ChatSmileDicExt

namespace EventActionDicExt {
std::string GetLabel(const auto& row) { return TextOf(row, row.BUTTON_TEXT); }
}  // namespace EventActionDicExt

namespace EventCategoriesDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
}  // namespace EventCategoriesDicExt

namespace EventTypeActionDicExt {
std::string GetLabel(const auto& row) { return TextOf(row, row.BUTTON_TEXT); }
}  // namespace EventTypeActionDicExt

namespace EventTypeDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
std::string GetSoundAssetIdShowInReadView(const auto& row) {
  return AssetOf(row, row.SHOW_IN_READ_VIEW_SOUND);
}
// Both banner getters read a _V2 kind under a name without the suffix, so callers need not know
// which generation of entry is used.
std::string GetSmallBannerAssetId(const auto& row) { return AssetOf(row, row.SMALL_BANNER_V2); }
std::string GetBigBannerAssetId(const auto& row) { return AssetOf(row, row.BIG_BANNER_V2); }
}  // namespace EventTypeDicExt
