#pragma once

#include "data/rows/RowContent.h"
#include "protocol/DicInterface.pb.h"

namespace ArtikulMenuActionDicExt {
using Dic = protocol::dic::ArtikulMenuActionDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::SUCCESS_MESSAGE> GetSuccessMessage;
inline constexpr TextOf<Dic, Dic::REQUIREMENT_MESSAGE> GetRequirementMessage;
inline constexpr AssetOf<Dic, Dic::ICON> GetIconAssetId;
}  // namespace ArtikulMenuActionDicExt

namespace ArtikulTypeMenuActionDicExt {
using Dic = protocol::dic::ArtikulTypeMenuActionDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::SUCCESS_MESSAGE> GetSuccessMessage;
inline constexpr TextOf<Dic, Dic::REQUIREMENT_MESSAGE> GetRequirementMessage;
inline constexpr AssetOf<Dic, Dic::ICON> GetIconAssetId;
}  // namespace ArtikulTypeMenuActionDicExt

namespace LocalNotificationDicExt {
using Dic = protocol::dic::LocalNotificationDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::BODY> GetBody;
}  // namespace LocalNotificationDicExt

namespace NotificationCategoryDicExt {
using Dic = protocol::dic::NotificationCategoryDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
}  // namespace NotificationCategoryDicExt

namespace NotificationGroupDicExt {
using Dic = protocol::dic::NotificationGroupDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
}  // namespace NotificationGroupDicExt

namespace OptionsMenuButtonExt {
using Dic = protocol::dic::OptionsMenuButton;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr AssetOf<Dic, Dic::ICON> GetIcon;
}  // namespace OptionsMenuButtonExt

namespace PreloaderDicExt {
using Dic = protocol::dic::PreloaderDic;
inline constexpr AssetOf<Dic, Dic::BACKGROUND_IMAGE> GetBackgroundImageAssetId;
}  // namespace PreloaderDicExt

namespace TutorialStepDicExt {
using Dic = protocol::dic::TutorialStepDic;
inline constexpr TextOf<Dic, Dic::DIALOG> GetDialog;
}  // namespace TutorialStepDicExt

namespace TutorialUIPointerDicExt {
using Dic = protocol::dic::TutorialUIPointerDic;
inline constexpr RequiredAssetOf<Dic, Dic::ANIMATION> GetView;
}  // namespace TutorialUIPointerDicExt

namespace UserMenuActionDicExt {
using Dic = protocol::dic::UserMenuActionDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr AssetOf<Dic, Dic::ICON> GetIconAssetId;
}  // namespace UserMenuActionDicExt
