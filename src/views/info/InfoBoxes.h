#pragma once

#include "data/player/UserData.h"
#include "data/skills/Skills.h"
#include "ui/tooltips/ToolTipData.h"
#include "views/rows/TitleIconValueBackground.h"

namespace protocol::dic {
class AprMarkersDic;
class UserSkillDic;
}  // namespace protocol::dic

/// A box of rows that folds out. It is filled each time it does, and never while it is folded in.
class BaseInfoBox : public Component {
 public:
  bool Visible() const { return _visible; }
  void SetVisible(bool isVisible);
  /// Answers whether it is folded out now.
  bool SwitchVisible();
  void RemoveAll();

  /// Shows what has changed while another window covered it.
  void OnEnable() override;
  void OnDisable() override { _visible = false; }

 protected:
  SceneObject& Content() const { return *_content; }
  /// Fills the box, if it is folded out.
  void UpdateInfo();
  virtual void FillInfo() = 0;
  virtual void HandleVisibleChanged();

 private:
  Authored<SceneObject> _content{"_content"};
  bool _visible = false;
  bool _isStale = false;
};

/// One skill of a player, explained by a long press.
class SkillRow final : public TitleIconValueBackground, public IToolTipDataProvider {
 public:
  void Init(const Ref<UserData>& user, const Row<protocol::dic::UserSkillDic>& skillDic,
            const SkillData& skill);
  Ref<BaseToolTipData> GetData() override;

 private:
  Ref<UserData> _user;
  Row<protocol::dic::UserSkillDic> _skillDic;
  SkillData _skillData;
};

/// What a player can do.
class SkillsInfoView : public BaseInfoBox {
 public:
  /// Shown when the box folds out, or now if it is.
  void SetSkills(Ref<UserData> user, SkillCollection skills);

 private:
  void FillInfo() override;

  Template<SkillRow> _skillTemplate{"_skillTemplate"};
  Ref<UserData> _user;
  SkillCollection _userSkills;
};

/// A player's points in the common ratings.
class UserRatingView final : public BaseInfoBox {
 public:
  void SetUser(Ref<UserData> user);

 private:
  void FillInfo() override;

  Template<TitleIconValueBackground> _listElementTemplate{"_listElementTemplate"};
  Ref<UserData> _user;
};
