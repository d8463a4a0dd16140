#pragma once

#include "data/clans/ClanData.h"
#include "engine/ui/Text.h"
#include "views/rows/TitleIconValueBackground.h"

class ClanOfficeData;
class UserData;

/// Small views of clans and their members, for all windows about them.
namespace office {

/// `Clan "Order of Dawn"`. It stands on a text, or binds one.
class ClanTitle final : public Component {
 public:
  void SetTitle(const std::string& title);

 private:
  Authored<Text> _label{"_label", Field::MAY_MISS};
};

}  // namespace office

/// A clan's points, a row for each rating.
class ClanRatingsGroup final : public Component {
 public:
  void Init(const Dicts& dicts);
  /// What the clan's record lacks counts as 0.
  void UpdateRatings(const Dicts& dicts, const protocol::ClanInfo& clan);

 private:
  Template<TitleIconValueBackground> _rowTemplate{"_rowTemplate"};
  Authored<SceneObject> _content{"_content"};
  std::vector<Ref<TitleIconValueBackground>> _rows;
};

/// A player's points in the ratings that players see.
class UserRatingsRender final : public Component {
 public:
  void RenderRatings(const Ref<UserData>& user, const Dicts& dicts);

 private:
  Template<TitleIconValueBackground> _rowTemplate{"_rowTemplate"};
  Authored<SceneObject> _container{"_container"};
  std::vector<Ref<TitleIconValueBackground>> _rows;
};

/// A clan's title, how many members it has, and how many more it could take in.
class ClanVacanciesBasicInfo final : public Component {
 public:
  void Init(const ClanOfficeData& clan);

 private:
  Authored<office::ClanTitle> _title{"_title"};
  Authored<Text> _vacancies{"_vacancies"};
  Authored<Text> _members{"_members"};
};

/// A clan's league, its honour and its place there.
class ClanLeagueBaseInfoView final : public Component {
 public:
  void UpdateInfo(const world::ClanData& clan, const std::string& honorAssetId);

  void Awake() override;

 private:
  Authored<TitleIconValueBackground> _leagueName{"_leagueName"};
  Authored<TitleIconValueBackground> _honor{"_honor"};
  Authored<TitleIconValueBackground> _place{"_place"};
};
