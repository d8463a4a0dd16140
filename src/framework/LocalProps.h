#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Object.h"

class JsonFields;

/// Small values of a feature that survive a restart, on this device for whoever plays on it. Each is found by
/// scope, name and version; without a version the store's default one holds.
///
///     _props = Make<LocalProps>("UserLocalProps")->Load();
///     _props->SetProp(LocalProps::Scopes::User, LocalProps::Names::IsShowNYSnowFx, 1)->Commit();
///
/// Changes stay in memory until `Commit`, which writes all of this storage: of two stores with one storage
/// name the last commit wins.
class LocalProps final : public Object {
 public:
  struct Scopes {
    static constexpr std::string_view User = "User";
    static constexpr std::string_view OneOnOneCombat = "OneOnOneCombat";
    static constexpr std::string_view Application = "Application";
  };
  struct Names {
    static constexpr std::string_view ReceivedNewUserLevelForNotify = "ReceivedNewUserLevelForNotify";
    static constexpr std::string_view IsShowUserSkills = "IsShowUserSkills";
    static constexpr std::string_view IsShowNYSnowFx = "IsShowNYSnowFx";
    static constexpr std::string_view IsShowNYWindy = "IsShowNYWindy";
    static constexpr std::string_view PreloaderSkinJson = "PreloaderSkinJson";
  };

  explicit LocalProps(std::string_view storageName, std::string_view defaultVersion = "1.0")
      : _storageName(storageName), _defaultVersion(defaultVersion) {}

  /// Adds what is stored. Damaged entries are reported and left out, so that their defaults hold again.
  Ref<LocalProps> Load();
  Ref<LocalProps> Commit();

  /// False, and an empty text, if there is no such entry.
  bool TryGetProp(std::string_view scope, std::string_view name, std::string& value,
                  std::string_view version = {}) const;
  /// False, and 0, if there is no such entry or it holds no whole number.
  bool TryGetProp(std::string_view scope, std::string_view name, int64_t& value,
                  std::string_view version = {}) const;
  Ref<LocalProps> SetProp(std::string_view scope, std::string_view name, std::string_view value,
                          std::string_view version = {});
  Ref<LocalProps> SetProp(std::string_view scope, std::string_view name, int64_t value,
                          std::string_view version = {});
  /// What `TryGetProp` gives; where that gives nothing, the entry is set to the empty text or to 0.
  void GetOrCreate(std::string_view scope, std::string_view name, std::string& value,
                   std::string_view version = {});
  void GetOrCreate(std::string_view scope, std::string_view name, int64_t& value,
                   std::string_view version = {});
  Ref<LocalProps> Remove(std::string_view scope, std::string_view name, std::string_view version = {});
  /// Removes every entry.
  Ref<LocalProps> Reset();

  /// What `Commit` writes.
  std::string ToString() const;

 private:
  struct Data {
    void Fields(JsonFields& json);

    std::string Scope;
    std::string Name;
    std::string Version;
    std::string Value;
  };
  const Data* Find(std::string_view scope, std::string_view name, std::string_view version) const;

  std::string _storageName;
  std::string _defaultVersion;
  std::vector<Data> _data;
};
