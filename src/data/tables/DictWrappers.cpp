/*
 * Tells each kind of wrapper how to find its row, and makes the storages that share the wrappers
 * out. On a new file a storage calls `UpdateData` on the wrappers still held, and that calls
 * `GetData` here with the new tables.
 */
#include "data/tables/DictWrappers.h"

#include "data/tables/DictExt.h"

using namespace protocol::dic;

Row<ArtikulDic> ArtikulDicWrapper::GetData(const Dicts& dicts) const {
  return DictExt::GetArtikul(dicts, Id());
}
Row<AprDic> AprDicWrapper::GetData(const Dicts& dicts) const { return DictExt::GetApr(dicts, Id()); }
Row<MedalDic> MedalDicWrapper::GetData(const Dicts& dicts) const { return DictExt::GetMedalDic(dicts, Id()); }
Row<UserBuildingLevelDic> UserBuildingLevelDicWrapper::GetData(const Dicts& dicts) const {
  // Neither part of the id is enough alone: the row is that of one level of one type.
  return DictExt::GetUserBuildingLevelDic(dicts, Id().Type, Id().Level);
}

DictWrappersStorage::DictWrappersStorage(IDictProvider& provider)
    : ArtikulDicStorage(Make<DictWrapperStorage<ArtikulDicWrapper, uint32_t>>(provider)),
      MedalsDicStorage(Make<DictWrapperStorage<MedalDicWrapper, uint32_t>>(provider)),
      UserBuildingLevelsDicStorage(
          Make<DictWrapperStorage<UserBuildingLevelDicWrapper, UserBuildingLevelDicWrapperId>>(provider)),
      AprDicStorage(Make<DictWrapperStorage<AprDicWrapper, uint32_t>>(provider)) {}

// Needs a living provider, as each storage unsubscribes from its event.
void DictWrappersStorage::Dispose() {
  ArtikulDicStorage->Dispose();
  MedalsDicStorage->Dispose();
  UserBuildingLevelsDicStorage->Dispose();
  AprDicStorage->Dispose();
}
