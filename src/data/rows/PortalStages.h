#pragma once

#include <cstdint>
#include <vector>

#include "data/tables/Row.h"

namespace protocol::dic {
class PortalDic;
class PortalStageDic;
}  // namespace protocol::dic

/// Portals and their stages, which stand in the order of their ids. What a row itself shows:
/// DicLiveEventsExt.h.
namespace PortalDicExt {

/// Empty if there is none, like the next ones.
Row<protocol::dic::PortalDic> GetPortalDic(const Dicts& dicts, uint32_t portalId);
Row<protocol::dic::PortalStageDic> GetPortalStageDic(const Dicts& dicts, uint32_t portalStageId,
                                                     uint32_t portalId);
/// Also for the first one.
Row<protocol::dic::PortalStageDic> GetPrevPortalStageDic(const Dicts& dicts, uint32_t portalStageId,
                                                         uint32_t portalId);

std::vector<Row<protocol::dic::PortalStageDic>> GetPortalStages(const Dicts& dicts, uint32_t portalId);
/// From 0; -1 if the portal has no such stage.
int GetPortalStageIndex(const Dicts& dicts, uint32_t portalStageId, uint32_t portalId);

}  // namespace PortalDicExt
