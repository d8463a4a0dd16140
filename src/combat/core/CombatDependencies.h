#pragma once

#include "combat/core/CombatPlayer.h"
#include "combat/core/CombatSpellData.h"

class IArtifactDrop;
class ICombat;
class ICombatGemsAssetsPrefetch;
class IDictProvider;
class IGame;
class IGameAssetProvider;
class IGameAudio;
class IUserCache;
class IUserSettings;
class PopupController;

/// Makes a fight's spells out of the server's records.
class ICombatSpellDataFactory {
 public:
  virtual Ref<CombatSpellData> Create(const Dicts& dicts,
                                      const Shared<protocol::combat::SpellCombat>& spellCombatInfo) = 0;

 protected:
  ~ICombatSpellDataFactory() = default;
};

template <class T = CombatSpellData>
class CombatSpellDataFactoryOf final : public Object, public ICombatSpellDataFactory {
 public:
  Ref<CombatSpellData> Create(const Dicts& dicts,
                              const Shared<protocol::combat::SpellCombat>& spellCombatInfo) override {
    return Make<T>(dicts, spellCombatInfo);
  }
};

/// Makes a fight's fighters out of the server's records.
class ICombatPlayerFactory {
 public:
  virtual Ref<CombatPlayer> Create(const Shared<protocol::combat::PlayerInfo>& playerInfo,
                                   const Ref<UserData>& user,
                                   const Ref<CombatDependencies>& dependencies) = 0;

 protected:
  ~ICombatPlayerFactory() = default;
};

template <class T = CombatPlayer>
class CombatPlayerFactoryOf final : public Object, public ICombatPlayerFactory {
 public:
  Ref<CombatPlayer> Create(const Shared<protocol::combat::PlayerInfo>& playerInfo, const Ref<UserData>& user,
                           const Ref<CombatDependencies>& dependencies) override {
    return Make<T>(playerInfo, user, dependencies);
  }
};

/// What a fight needs of the game. What the game lacks, as the tutorial's does, is none.
class CombatDependencies final : public Object {
 public:
  ~CombatDependencies() override;

  Ref<IGame> Game;
  /// Who plays on this device.
  Ref<UserData> LoggedUser;
  Ref<ICombatPlayerFactory> CombatPlayerFactory;
  Ref<ICombatSpellDataFactory> CombatSpellFactory;
  Ref<IUserCache> UserCache;
  /// The fight itself, by which it is left.
  Ref<ICombat> CombatWrapper;
  Ref<IDictProvider> DictProvider;
  Ref<IGameAudio> Audio;
  Ref<IUserSettings> Settings;
  Ref<IGameAssetProvider> AssetProvider;
  Ref<ICombatGemsAssetsPrefetch> AssetsPrefetch;
  Ref<::PopupController> PopupController;
  Ref<IArtifactDrop> ArtifactDrop;
};
