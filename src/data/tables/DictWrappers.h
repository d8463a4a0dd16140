#pragma once

#include <compare>
#include <map>
#include <vector>

#include "data/tables/IDictProvider.h"

namespace protocol::dic {
class AprDic;
class ArtikulDic;
class MedalDic;
class UserBuildingLevelDic;
}  // namespace protocol::dic

/// One row that a model keeps for long: it becomes the newer file's row as soon as that is ready. All holders
/// of an id share one wrapper, which the `DictWrappersStorage` hands out.
template <class T, class TId>
class AbstractDictWrapper : public Object {
 public:
  explicit AbstractDictWrapper(TId id) : _id(id) {}

  const TId& Id() const { return _id; }
  const Row<T>& Data() const { return _data; }

  /// For the storage.
  void UpdateData(const Dicts& dicts) {
    // The old row lives until the end, or the new one might lie where it was and seem the same.
    const Row<T> before = std::exchange(_data, GetData(dicts));
    if (_data != before) {
      DataChangedEvent();
    }
  }
  void Dispose() override { _data = {}; }

  /// `Data` is another row.
  Event<> DataChangedEvent;

 protected:
  virtual Row<T> GetData(const Dicts& dicts) const = 0;

 private:
  const TId _id;
  Row<T> _data;
};

/// A placeholder for an unknown id, empty for 0.
class ArtikulDicWrapper final : public AbstractDictWrapper<protocol::dic::ArtikulDic, uint32_t> {
 public:
  using AbstractDictWrapper::AbstractDictWrapper;

 private:
  Row<protocol::dic::ArtikulDic> GetData(const Dicts& dicts) const override;
};

/// A placeholder for an unknown id.
class AprDicWrapper final : public AbstractDictWrapper<protocol::dic::AprDic, uint32_t> {
 public:
  using AbstractDictWrapper::AbstractDictWrapper;

 private:
  Row<protocol::dic::AprDic> GetData(const Dicts& dicts) const override;
};

class MedalDicWrapper final : public AbstractDictWrapper<protocol::dic::MedalDic, uint32_t> {
 public:
  using AbstractDictWrapper::AbstractDictWrapper;

 private:
  Row<protocol::dic::MedalDic> GetData(const Dicts& dicts) const override;
};

struct UserBuildingLevelDicWrapperId {
  int32_t Type = 0;
  uint32_t Level = 0;

  auto operator<=>(const UserBuildingLevelDicWrapperId&) const = default;
};

class UserBuildingLevelDicWrapper final
    : public AbstractDictWrapper<protocol::dic::UserBuildingLevelDic, UserBuildingLevelDicWrapperId> {
 public:
  using AbstractDictWrapper::AbstractDictWrapper;

 private:
  Row<protocol::dic::UserBuildingLevelDic> GetData(const Dicts& dicts) const override;
};

/// The wrappers of one table that somebody holds.
template <class Wrapper, class TId>
class DictWrapperStorage final : public Object {
 public:
  /// `provider` outlives it, or disposes it.
  explicit DictWrapperStorage(IDictProvider& provider) : _provider(&provider) {
    _provider->ChangedEvent += {this, &DictWrapperStorage::UpdateWrappers};
  }

  Ref<Wrapper> GetWrapper(const TId& id) {
    Weak<Wrapper>& entry = _cache[id];
    Ref<Wrapper> wrapper = entry;
    if (!wrapper) {
      wrapper = Make<Wrapper>(id);
      entry = wrapper;
      wrapper->UpdateData(_provider->D());
    }
    return wrapper;
  }

  /// Who still holds a wrapper keeps its last row.
  void Dispose() override {
    _cache.clear();
    if (auto* provider = std::exchange(_provider, nullptr)) {
      provider->ChangedEvent -= {this, &DictWrapperStorage::UpdateWrappers};
    }
  }

 private:
  void UpdateWrappers() {
    std::vector<Ref<Wrapper>> used;
    for (const auto& [id, entry] : _cache) {
      if (Ref<Wrapper> wrapper = entry) {
        used.push_back(std::move(wrapper));
      }
    }
    for (const auto& wrapper : used) {
      if (_provider) {
        wrapper->UpdateData(_provider->D());
      }
    }
  }

  std::map<TId, Weak<Wrapper>> _cache;
  IDictProvider* _provider;
};

/// `provider->WrappersStorage()->ArtikulDicStorage->GetWrapper(artikulId)`
class DictWrappersStorage final : public Object {
 public:
  explicit DictWrappersStorage(IDictProvider& provider);
  void Dispose() override;

  const Ref<DictWrapperStorage<ArtikulDicWrapper, uint32_t>> ArtikulDicStorage;
  const Ref<DictWrapperStorage<MedalDicWrapper, uint32_t>> MedalsDicStorage;
  const Ref<DictWrapperStorage<UserBuildingLevelDicWrapper, UserBuildingLevelDicWrapperId>>
      UserBuildingLevelsDicStorage;
  const Ref<DictWrapperStorage<AprDicWrapper, uint32_t>> AprDicStorage;
};
