#pragma once

#include "data/rows/RowContent.h"
#include "protocol/DicBoss.pb.h"

namespace BossCategoryDicExt {
using Dic = protocol::dic::BossCategoryDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
}  // namespace BossCategoryDicExt

namespace BossGroupDictExt {
using Dic = protocol::dic::BossGroupDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
}  // namespace BossGroupDictExt

namespace HordeDicExt {
using Dic = protocol::dic::HordeDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
}  // namespace HordeDicExt
