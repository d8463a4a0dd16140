#pragma once

#include <string>

#include "engine/Object.h"

class ArtifactData;
class IArtifactView;
namespace protocol::dic {
enum ArtikulMenuActionDic_Actions : int;
}

/// Something that can be done with an item, as a button for one item: see `ItemMenu`.
class AbstractArtifactContextMenuElement : public Object {
 public:
  using Actions = protocol::dic::ArtikulMenuActionDic_Actions;

  /// By which the static data names it; several may share one.
  virtual Actions ActionId() const = 0;
  /// Whether it can be done with the item now.
  bool IsOffered(IArtifactView& view) const;
  /// Does it, unless the item has changed meanwhile so that it can't be done any more.
  void Press(IArtifactView& view);

  /// Why it can't be done yet, in a few words; empty if nothing stands in its way.
  virtual std::string FindObstacle(IArtifactView&) const { return {}; }

  /// Reads how the static data shows it for this type of item.
  void Setup(IArtifactView& view);
  const std::string& Title() const { return _title; }
  const std::string& IconAssetId() const { return _iconAssetId; }
  /// Its place in the menu from 1; 0 is none.
  uint32_t Position() const { return _position; }

 protected:
  /// Which items it is for. One object serves all places that show an item, and the slots of all inventories
  /// have the same numbers: who names a slot to the server has to know whose it is.
  enum class Scope {
    /// In the player's inventory.
    OWN,
    /// Won and not taken yet.
    DROP,
    OWN_OR_DROP,
    /// Anybody's, anywhere: `Validate` looks itself.
    ANY,
  };
  virtual Scope ItemScope() const { return Scope::OWN; }

  // These are called only for items in its scope.

  virtual bool Validate(IArtifactView& view) const = 0;
  virtual void Handle(IArtifactView& view) = 0;

 private:
  bool IsInScope(const ArtifactData& artifact) const;

  std::string _title;
  std::string _iconAssetId;
  uint32_t _position = 0;
};
