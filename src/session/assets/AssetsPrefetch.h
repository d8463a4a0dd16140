#pragma once

#include <map>
#include <vector>

#include "data/tables/Row.h"
#include "engine/Task.h"
#include "session/managers/ICombatGemsAssetsPrefetch.h"

class AprDicWrapper;
class IDictProvider;
class UserData;
namespace protocol::dic {
class AssetDic;
}

/// Loads assets before anybody shows them, and holds them until it is disposed.
class AssetsPrefetch final : public Object {
 public:
  using AssetRow = Row<protocol::dic::AssetDic>;

  /// Ends when each of them has come or failed. Empty rows are left out.
  Task<> Fetch(std::vector<AssetRow> assets);
  /// What has come of one kind, such as `SpriteAtlas`.
  template <class T>
  std::vector<Ref<T>> GetContent() const {
    std::vector<Ref<T>> content;
    for (const auto& object : _content) {
      if (const auto wanted = As<T>(object)) {
        content.push_back(wanted);
      }
    }
    return content;
  }

  void Dispose() override;

 private:
  std::vector<AssetRow> _held;
  std::vector<Ref<Object>> _content;
  bool _isDisposed = false;
};

/// The stones of all kinds of fights.
class CombatGemsAssetsPrefetch final : public Object, public ICombatGemsAssetsPrefetch {
 public:
  Task<> Fetch(Ref<IDictProvider> dicts);
  Ref<SpriteAtlas> TryGetGemsSpriteAtlas(uint32_t setId) const override;

  void Dispose() override;

 private:
  std::map<uint32_t, Ref<AssetsPrefetch>> _gemsSpriteAtlas;
};

/// Has the player's own pictures ready in all sizes, whatever he looks like.
class UserAssetsPrefetch final : public Object {
 public:
  UserAssetsPrefetch(Ref<UserData> user, Ref<IDictProvider> dicts)
      : _user(std::move(user)), _dicts(std::move(dicts)) {}

  void Dispose() override;

 protected:
  void OnMade() override;

 private:
  void HandleAprChanged(const Ref<AprDicWrapper>& apr);

  Ref<UserData> _user;
  Ref<IDictProvider> _dicts;
  Ref<AssetsPrefetch> _pictures;
};
