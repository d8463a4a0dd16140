#pragma once

#include "data/rows/RowContent.h"
#include "protocol/DicEvents.pb.h"

namespace ChatBanDicExt {
using Dic = protocol::dic::ChatBanDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
}  // namespace ChatBanDicExt

namespace ChatRoomDicExt {
using Dic = protocol::dic::ChatRoomDic;
inline std::string GetTitle(const Dic& row) {
  const std::string* title = protocol::FindText(row.messages(), Dic::TITLE);
  return title ? *title : row.title();
}
}  // namespace ChatRoomDicExt

namespace ChatSmileDicExt {
using Dic = protocol::dic::ChatSmileDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
}  // namespace ChatSmileDicExt

namespace EventActionDicExt {
using Dic = protocol::dic::EventActionDic;
inline constexpr TextOf<Dic, Dic::BUTTON_TEXT> GetLabel;
}  // namespace EventActionDicExt

namespace EventCategoriesDicExt {
using Dic = protocol::dic::EventCategoriesDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
}  // namespace EventCategoriesDicExt

namespace EventTypeActionDicExt {
using Dic = protocol::dic::EventTypeActionDic;
inline constexpr TextOf<Dic, Dic::BUTTON_TEXT> GetLabel;
}  // namespace EventTypeActionDicExt

namespace EventTypeDicExt {
using Dic = protocol::dic::EventTypeDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr AssetOf<Dic, Dic::SHOW_IN_READ_VIEW_SOUND> GetSoundAssetIdShowInReadView;
inline constexpr AssetOf<Dic, Dic::SMALL_BANNER_V2> GetSmallBannerAssetId;
inline constexpr AssetOf<Dic, Dic::BIG_BANNER_V2> GetBigBannerAssetId;
}  // namespace EventTypeDicExt
