/*
 * Picks at most one mark for an item, wear before expiry, and hides the picture when none applies.
 * Items without `art_skills` get no mark.
 */
#include "views/items/ArtifactStatusDisplay.h"

#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"

namespace {

bool CanBreak(const ArtifactData& artifact) {
  switch (artifact.TypeId()) {
    case protocol::consts::ARTIKUL_CRAFT_MATERIAL:
    case protocol::consts::ARTIKUL_CRAFT_SCHEME:
    case protocol::consts::ARTIKUL_SURPRISE:
      return false;
    default:
      // A stack's durability is its size, and -1 would pass for worn in the comparison with the
      // minimum, so neither counts.
      return !artifact.IsStackable() && artifact.CurrentDurability() != -1;
  }
}

}  // namespace

void ArtifactStatusDisplay::DisplayStatusIfNeeded(const Ref<ArtifactData>& artifact) {
  const std::string* mark = nullptr;
  if (artifact && artifact->ArtifactInfo() && artifact->ArtifactInfo()->skills().art_skills_size() > 0) {
    if (CanBreak(*artifact) && artifact->CurrentDurability() < artifact->MinDurability()) {
      // With a minimum of 5, durability 3 shows broken, 0 shows mendable if the item is
      // restorable, and 5 leaves room for the time mark.
      mark = artifact->IsRestorable() && artifact->CurrentDurability() == 0 ? &*_restorableTexture
                                                                            : &*_brokenTexture;
    } else if (artifact->IsTempWithCriticalLifetime()) {
      mark = &*_timeTexture;
    }
  }
  _rawImage->GetObject().SetActive(mark);
  if (mark) {
    _rawImage->SetName(*mark);
  }
}

COMPONENT(ArtifactStatusDisplay);
