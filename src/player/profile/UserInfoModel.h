#pragma once

#include <map>
#include <optional>

#include "data/cost/Money.h"
#include "data/skills/Skills.h"
#include "data/tables/DictExt.h"
#include "data/tables/DictWrappers.h"
#include "framework/AbstractMVCEvents.h"
#include "framework/OwnedModel.h"

class IGame;
class InventoryBaseModel;
class UserModel;

class UserInfoEvents final : public AbstractMVCEvents {
 public:
  /// His newest record is there, and with it his markers.
  Event<> UserBasicRequestedEvent;
  Event<> UserSkillsChangedEvent;
  /// Of the own player only.
  Event<> UserEquipmentChangedEvent;
  Event<> UserNickChangedEvent;
  Event<> UserAprChangedEvent;
  Event<> UserCultGenderChangedEvent;
  /// Another look is tried on.
  Event<> UserAprSelectedEvent;
  /// Without a nick if the server knows none.
  Event<const std::string&> UserNickGenerateCompleteEvent;
  /// The first one is taken; these are free.
  Event<const std::string&, const std::vector<std::string>&> UserNickVariantsCompleteEvent;
};

/// One player's profile: the own one, or a guest's, as everybody else is called here.
class UserInfoModel final : public OwnedModel {
 public:
  UserInfoModel(const Ref<UserData>& user, Ref<::UserModel> userModel, Ref<IGame> game);
  ~UserInfoModel() override;
  void Dispose() override;

  const Ref<IGame>& Game() const { return _game; }
  /// Of who plays on this device.
  const Ref<::UserModel>& UserModel() const { return _userModel; }
  bool IsGuest() const { return !IsOwn(); }
  /// He keeps from others what he wears and can do.
  bool IsLegendary() const;

  Money PriceOfChangeNick() const;
  Money PriceOfChangeGenderAndCult() const;
  /// 0 for a guest.
  float ExperienceProgress() const;
  /// None on the highest level.
  std::optional<int64_t> TryGetExpRemainOnNextLevel() const;

  /// What he wears stands in it; none until it is known.
  Ref<InventoryBaseModel> InventoryUserModel;
  SkillCollection UserSkills;

  // What the player may choose for himself; empty for a guest.

  std::vector<Row<protocol::dic::CultDic>> AvaliableCults;
  std::vector<Row<protocol::dic::GenderDic>> AvaliableGenders;
  /// None if nobody can begin with such a look.
  Ref<AprDicWrapper> GetAvaliableApr(uint32_t gender, uint32_t cult) const;
  /// The look that is tried on.
  Ref<AprDicWrapper> CurrentSelectedApr;

 private:
  Ref<::UserModel> _userModel;
  Ref<IGame> _game;
  /// By gender, then by cult.
  std::map<uint32_t, std::map<uint32_t, Ref<AprDicWrapper>>> _avaliableAprsByGender;
};
