#pragma once

namespace world {

// What a long press on a clan's isle shows; both stand in a folder above.

/// With a `Ref<ClanData>`.
inline constexpr const char* CLAN_TOOL_TIP_ID = "Prefabs/UI/ToolTip/ClanToolTipView";
/// With a `Ref<ClanBuildingData>`.
inline constexpr const char* GOLEM_TOOL_TIP_ID = "Prefabs/UI/ToolTip/ClanIsleGolemToolTipView";

}  // namespace world
