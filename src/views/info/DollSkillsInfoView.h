#pragma once

#include <set>

#include "views/info/InfoBoxes.h"

namespace protocol::dic {
class DollSkillDic;
class StoneDic;
}  // namespace protocol::dic

/// One skill of a doll, explained by a long press.
class DollSkillRow final : public TitleIconValueBackground, public IToolTipDataProvider {
 public:
  /// With a stone the row has that one's name and icon.
  void Init(const Row<protocol::dic::DollSkillDic>& skillDic, const SkillData& skill,
            const Row<protocol::dic::StoneDic>& stone);
  Ref<BaseToolTipData> GetData() override;

 private:
  Row<protocol::dic::DollSkillDic> _dic;
};

/// What a doll can do in the season of the colossi.
class DollSkillsInfoView final : public BaseInfoBox {
 public:
  /// `customSkillIds`: those that its stone feeds. Shown when the box folds out, or now if it is.
  void Init(SkillCollection skills, Row<protocol::dic::StoneDic> stone, std::set<int32_t> customSkillIds);

 private:
  void FillInfo() override;

  Template<DollSkillRow> _skillTemplate{"_skillTemplate"};
  SkillCollection _dollSkills;
  Row<protocol::dic::StoneDic> _stone;
  std::set<int32_t> _customSkillIds;
};
