/*
 * Lists a doll's skills as rows in a box that folds out. `Init` stores the skills, the stone and
 * the ids the stone feeds, and `FillInfo` makes the rows from these whenever the base class asks
 * for it. A row keeps its table entry for the tooltip.
 */
#include "views/info/DollSkillsInfoView.h"

#include "data/rows/DicColossusExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "protocol/Common.pb.h"
#include "protocol/DicColossus.pb.h"

COMPONENT(DollSkillRow);
COMPONENT(DollSkillsInfoView);

void DollSkillRow::Init(const Row<protocol::dic::DollSkillDic>& skillDic, const SkillData& skill,
                        const Row<protocol::dic::StoneDic>& stone) {
  _dic = skillDic;
  SetTitle(stone ? StoneDicExt::GetTitle(*stone) : DollSkillDicExt::GetTitle(*skillDic));
  SetIconAssetId(stone ? StoneDicExt::GetIcon(*stone) : DollSkillDicExt::GetIconAssetId(*skillDic));
  SetTextValue(skill.ToFormattedString());
}

// Describes the skill even where the row bears a stone's name and icon. `Init` must have run, as
// `_dic` is dereferenced here.
Ref<BaseToolTipData> DollSkillRow::GetData() {
  return Make<ToolTipData<std::string>>(BaseToolTipData::DEFAULT_ID, DollSkillDicExt::GetDescription(*_dic));
}

void DollSkillsInfoView::Init(SkillCollection skills, Row<protocol::dic::StoneDic> stone,
                              std::set<int32_t> customSkillIds) {
  _dollSkills = std::move(skills);
  _stone = std::move(stone);
  _customSkillIds = std::move(customSkillIds);
  // Comes last because an unfolded box calls `FillInfo` at once, which reads all three fields.
  UpdateInfo();
}

void DollSkillsInfoView::FillInfo() {
  int32_t index = 0;
  const Dicts dicts = Game::Instance()->Get<IDictProvider>()->D();
  for (const auto& [id, skill] : _dollSkills) {
    // Of what a player can do, a doll doesn't have everything.
    if (const auto skillDic = DictExt::GetDollSkillDic(dicts, static_cast<uint32_t>(id))) {
      const auto row = _skillTemplate.Make(&Content());
      // Counts only rows that are made, so a skipped skill leaves no gap in the numbering.
      row->SetIndex(index++);
      // An empty stone makes the row fall back to the skill's own title and icon, also for an id
      // in `_customSkillIds`.
      row->Init(skillDic, skill, _customSkillIds.contains(id) ? _stone : Row<protocol::dic::StoneDic>());
    }
  }
}
