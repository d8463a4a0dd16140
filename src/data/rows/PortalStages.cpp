/*
 * Finds portals and their stages by scanning the tables of the static data. The other stage
 * lookups rest on `GetPortalStages`, which filters and sorts anew at each call, so an index fits
 * only a list built from the same `dicts` and portal.
 */
#include "data/rows/PortalStages.h"

#include <algorithm>

#include "protocol/Dic.pb.h"

using protocol::dic::PortalDic;
using protocol::dic::PortalStageDic;

Row<PortalDic> PortalDicExt::GetPortalDic(const Dicts& dicts, uint32_t portalId) {
  const auto found = std::ranges::find(dicts->portals(), portalId, &PortalDic::portal_id);
  return found == dicts->portals().end() ? nullptr : PartOf(dicts, *found);
}

std::vector<Row<PortalStageDic>> PortalDicExt::GetPortalStages(const Dicts& dicts, uint32_t portalId) {
  std::vector<Row<PortalStageDic>> stages;
  for (const PortalStageDic& stage : dicts->portal_stages()) {
    if (stage.portal_id() == portalId) {
      stages.push_back(PartOf(dicts, stage));
    }
  }
  // The table need not be sorted. Stages of equal id keep their order in it.
  std::ranges::stable_sort(stages, {}, [](const auto& stage) { return stage->stage_id(); });
  return stages;
}

int PortalDicExt::GetPortalStageIndex(const Dicts& dicts, uint32_t portalStageId, uint32_t portalId) {
  const auto stages = GetPortalStages(dicts, portalId);
  const auto found =
      std::ranges::find(stages, portalStageId, [](const auto& stage) { return stage->stage_id(); });
  // The index is the rank among the portal's stages, not the id: with the stages 10, 20 and 40,
  // the stage 40 has the index 2.
  return found == stages.end() ? -1 : static_cast<int>(found - stages.begin());
}

Row<PortalStageDic> PortalDicExt::GetPortalStageDic(const Dicts& dicts, uint32_t portalStageId,
                                                    uint32_t portalId) {
  const int index = GetPortalStageIndex(dicts, portalStageId, portalId);
  return index < 0 ? nullptr : GetPortalStages(dicts, portalId)[static_cast<size_t>(index)];
}

Row<PortalStageDic> PortalDicExt::GetPrevPortalStageDic(const Dicts& dicts, uint32_t portalStageId,
                                                        uint32_t portalId) {
  const int index = GetPortalStageIndex(dicts, portalStageId, portalId);
  // Below 1 covers both an unknown stage (-1) and the first one (0), which has none before it.
  return index < 1 ? nullptr : GetPortalStages(dicts, portalId)[static_cast<size_t>(index) - 1];
}
