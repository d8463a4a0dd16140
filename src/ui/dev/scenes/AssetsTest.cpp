/*
 * Puts 100 pictures at random places and changes each of them in 100 passes, then destroys them.
 * The total texture count is logged after the pictures are made and again after they are gone, so
 * the two numbers can be compared.
 */
#include "ui/dev/scenes/AssetsTest.h"

#include "engine/Random.h"
#include "framework/Debug.h"
#include "resources/GameResourcesManager.h"
#include "ui/assets/AssetTable.h"
#include "ui/assets/GameImage.h"
#include "ui/dev/DevMenuCalls.h"

COMPONENT(AssetsTest);

namespace {

constexpr int COUNT = 100;
constexpr int PASSES = 100;

float Between(float low, float high) { return low + static_cast<float>(Random::Unit()) * (high - low); }

void ChangePicture(GameRawImage& image) {
  const double choice = Random::Unit();
  const std::string assetId = choice < 0.8 ? DevMenuCalls::Get().RandomAppearanceImage() : std::string();
  if (choice < 0.4) {
    image.SetAssetId(assetId);
  } else {
    image.SetDirectUrl(AssetTable::Get().GetAssetPath(assetId));
  }
}

}  // namespace

void AssetsTest::Start() {
  for (int i = 0; i < COUNT; ++i) {
    _images.push_back(_template.Make(_container.Get()));
    _images.back()->GetObject().SetLocalPosition({Between(-640, 640), Between(-360, 360)});
  }
  Debug::Log("test started, total textures count: {}", GameResourcesManager::GetTotalTexturesCount());
  StartRoutine(ChangePictures());
}

Task<> AssetsTest::ChangePictures() {
  for (int pass = 0; pass < PASSES; ++pass) {
    for (const auto& image : _images) {
      ChangePicture(*image);
    }
    co_await Seconds(Between(0.2f, 0.4f));
  }
  // The exchange empties the member at once, and the temporary list drops its references when the
  // loop ends, so none of them is held here when the textures are counted.
  for (const auto& image : std::exchange(_images, {})) {
    image->GetObject().Destroy();
  }
  co_await Seconds(0.1);
  Debug::Log("test completed, total textures count: {}", GameResourcesManager::GetTotalTexturesCount());
}
