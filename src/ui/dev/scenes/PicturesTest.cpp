/*
 * Requests a texture for each address, shows it in a place of its own and counts the arrivals. The
 * hold on the textures lasts from Start to OnDestroy, which releases them by the same addresses,
 * so the list must not change in between.
 */
#include "ui/dev/scenes/PicturesTest.h"

#include <fmt/format.h>

#include "engine/scene/SceneLoader.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "framework/Debug.h"
#include "resources/GameResourcesManager.h"
#include "ui/assets/GameImage.h"

COMPONENT(PicturesTest);

namespace {

Task<> LogWhatIsLeft() {
  co_await Seconds(0.1);
  Debug::Log("pictures closed, total textures count: {}", GameResourcesManager::GetTotalTexturesCount());
}

}  // namespace

void PicturesTest::Start() {
  _closeButton->ClickedEvent += {this, &PicturesTest::HandleClose};
  ShowCount();
  for (const std::string& address : *_addresses) {
    // A view that is told an address keeps no copy; whoever asks first decides.
    GameResourcesManager::GetTexture(address, {}, {}, true);
    const auto place = _place.Make(_places.Get());
    const auto picture = place->GetBelow<GameRawImage>();
    // Subscribed before the address is set, so that a picture which is ready at once is counted
    // too. The event carries along the waiting sign of its own place.
    picture->Loader().ReadyEvent += {this, &PicturesTest::HandleArrived, place->Find("waiting")};
    picture->SetDirectUrl(address);
  }
}

void PicturesTest::HandleArrived(IAsyncLoadableContent&, Ref<SceneObject> waiting) {
  waiting->SetActive(false);
  ++_arrived;
  ShowCount();
}

void PicturesTest::ShowCount() { _count->SetText(fmt::format("{} of {}", _arrived, _addresses->size())); }

void PicturesTest::HandleClose() { SceneLoader::Get().Unload(GetObject().Name()); }

void PicturesTest::OnDestroy() {
  for (const std::string& address : *_addresses) {
    GameResourcesManager::ReleaseTexture(address);
  }
  // Started on its own rather than as a routine of this component, which is going away while the
  // log still has to wait.
  Routine::Start(LogWhatIsLeft());
}
