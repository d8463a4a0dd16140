/*
 * Gets the captions, messages, icons and other content of menu, notification, preloader and
 * tutorial rows. The getters return strings by value, so a result stays valid after the row is
 * gone. Which entry is read is settled at compile time by the constant in the row's type.
 */
#pragma once

#include "data/rows/RowContent.h"

namespace ArtikulMenuActionDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetSuccessMessage(const auto& row) { return TextOf(row, row.SUCCESS_MESSAGE); }
// Choosing between this text and the success message is left to the caller; neither getter checks
// whether the action can be done or has been done.
std::string GetRequirementMessage(const auto& row) { return TextOf(row, row.REQUIREMENT_MESSAGE); }
std::string GetIconAssetId(const auto& row) { return AssetOf(row, row.ICON); }
}  // namespace ArtikulMenuActionDicExt

namespace ArtikulTypeMenuActionDicExt {
// ArtikulMenuActionDicExt has the same four getters in a namespace of its own, so a change made
// here does not reach it.
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetSuccessMessage(const auto& row) { return TextOf(row, row.SUCCESS_MESSAGE); }
std::string GetRequirementMessage(const auto& row) { return TextOf(row, row.REQUIREMENT_MESSAGE); }
std::string GetIconAssetId(const auto& row) { return AssetOf(row, row.ICON); }
}  // namespace ArtikulTypeMenuActionDicExt

namespace LocalNotificationDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetBody(const auto& row) { return TextOf(row, row.BODY); }
}  // namespace LocalNotificationDicExt

namespace NotificationCategoryDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
}  // namespace NotificationCategoryDicExt

namespace NotificationGroupDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
}  // namespace NotificationGroupDicExt

namespace OptionsMenuButtonExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetIcon(const auto& row) { return AssetOf(row, row.ICON); }
}  // namespace OptionsMenuButtonExt

namespace PreloaderDicExt {
std::string GetBackgroundImageAssetId(const auto& row) { return AssetOf(row, row.BACKGROUND_IMAGE); }
}  // namespace PreloaderDicExt

namespace TutorialStepDicExt {
std::string GetDialog(const auto& row) { return TextOf(row, row.DIALOG); }
}  // namespace TutorialStepDicExt

namespace TutorialUIPointerDicExt {
// The animation goes through RequiredAssetOf, where the other pictures in this header go through
// AssetOf. Keep that difference when copying a line from a neighbour.
std::string GetView(const auto& row) { return RequiredAssetOf(row, row.ANIMATION); }
}  // namespace TutorialUIPointerDicExt

namespace UserMenuActionDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetIconAssetId(const auto& row) { return AssetOf(row, row.ICON); }
}  // namespace UserMenuActionDicExt
