#pragma once

#include "data/rows/RowContent.h"
#include "protocol/DicProfile.pb.h"

namespace AprMarkerDicExt {
using Dic = protocol::dic::AprMarkersDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr AssetOf<Dic, Dic::ICON> GetIconAssetId;
}  // namespace AprMarkerDicExt

namespace AssistantDictExt {
using Dic = protocol::dic::AssistantsDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::TEASER> GetDescriptionTeaser;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescriptionActive;
}  // namespace AssistantDictExt

namespace GenderDicExt {
using Dic = protocol::dic::GenderDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
}  // namespace GenderDicExt

namespace UserSlotsDicExt {
using Dic = protocol::dic::UserSlotsDic;
inline constexpr TextOf<Dic, Dic::USER_TITLE> GetUserTitle;
inline constexpr TextOf<Dic, Dic::GOLEM_TITLE> GetGolemTitle;
}  // namespace UserSlotsDicExt
