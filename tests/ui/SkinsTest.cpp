/*
 * Tests how pictures, figures and backgrounds fit themselves to the game's data and the size of
 * the screen. GameTable stands between the game and the interface: the tests fill in its functions
 * and look at what the skins make of the answers. Because it is shared by the whole process, the
 * fixture empties it after each test. The background tests need no game data and check plain
 * geometry.
 */
#include <gmock/gmock.h>

#include "engine/draw/Bitmap.h"
#include "engine/ui/RawImage.h"
#include "framework/screen/AppSize.h"
#include "framework/screen/GameScaler.h"
#include "tests/engine/CanvasFixture.h"
#include "ui/backgrounds/GameBgCanvas.h"
#include "ui/backgrounds/GameBgWorldOrthographic.h"
#include "ui/skins/IAssetsProvider.h"
#include "ui/skins/SkinResolvers.h"
#include "ui/skins/Skins.h"

namespace {

struct SkinsTest : CanvasFixture {
  // The functions put into the table capture locals of a test by reference, so none may remain for
  // the next one.
  ~SkinsTest() override { GameTable::Get() = {}; }

  static Ref<Sprite> SpriteOf(const char* name, int width = 4, int height = 4) {
    return Make<Sprite>(name, Texture::New(width, height));
  }
};

TEST_F(SkinsTest, DecorationWaitsForTheStaticDataAndIsDecidedOnce) {
  const auto show = [&] {
    const auto shown = Show(
        "<Stack at='center' size='90'><Image name='plain'/>"
        "<Image with='ImageSkin' replaceObject='#plain'/></Stack>");
    // The first value tells whether the plain image is drawn, the second whether its decoration is
    // there.
    return std::pair(shown->Child(0).Get<Image>()->IsEnabled(), shown->Child(1).IsActive());
  };
  EXPECT_EQ(show(), std::pair(true, false));
  // Without game data the answer is no, but it isn't kept; otherwise the decoration couldn't
  // appear once the data says yes.
  EXPECT_FALSE(ImageSkin::EnableUISkin()) << "not remembered";
  GameTable::Get().GetBoolParameter = [](auto&) { return true; };
  EXPECT_EQ(show(), std::pair(false, true));
  // The yes given to ImageSkin stands although the data now says no. SpriteSkin is asked here for
  // the first time and so gets the new answer.
  GameTable::Get().GetBoolParameter = [](auto&) { return false; };
  EXPECT_EQ(show(), std::pair(false, true));
  EXPECT_FALSE(SpriteSkin::EnableUISkin()) << "each kind asks for itself";
}

// A style with one atlas and at most one texture, which it gives out only under the texture's
// current name.
struct StyleStub final : Object, IAssetsProvider {
  Ref<SpriteAtlas> GetSprites() const override { return atlas; }
  Ref<Texture> TryGetTexture(const std::string& name) override {
    return texture && texture->Name() == name ? texture : Ref<Texture>();
  }
  Ref<SpriteAtlas> atlas = Make<SpriteAtlas>();
  Ref<Texture> texture;
};

TEST_F(SkinsTest, GraphicsTakeTheSameNamedPictureOfAStyle) {
  const auto style = Make<StyleStub>();
  std::string asked;
  GameTable::Get().GetAssetsProvider = [&](const std::string& name) {
    asked = name;
    return Ref<IAssetsProvider>(style.Get());
  };
  const auto image = Show<Image>("<Image with='ImageSkinResolver' providerName='cloudsEvening' size='9'/>");
  // The provider's name is turned into the key of a style: cloudsEvening becomes
  // WORLD_CLOUDS_EVENING_STYLE.
  EXPECT_EQ(asked, "WORLD_CLOUDS_EVENING_STYLE");
  const auto cloud = SpriteOf("cloud");
  image->SetSprite(cloud);
  // The atlas is still empty, so the image keeps the sprite it has.
  image->Get<ImageSkinResolver>()->Resolve();
  EXPECT_EQ(image->GetSprite(), cloud);
  // Another sprite object of the same name; comparing with Find shows that the image really
  // changed over to it.
  style->atlas->Add(SpriteOf("cloud"));
  image->Get<AbstractSkinResolver>()->Resolve();
  EXPECT_EQ(image->GetSprite(), style->atlas->Find("cloud"));

  const auto raw =
      Show<RawImage>("<RawImage with='RawImageSkinResolver' providerName='miscEvening' size='9'/>");
  EXPECT_EQ(asked, "WORLD_MISC_EVENING_STYLE");
  const auto first = Texture::New(4, 4);
  first->SetName("sea");
  // Two different modes, so that the check of WrapY shows that the replacement takes over the
  // wrapping of the picture it replaces.
  first->SetWrap(WrapMode::REPEAT, WrapMode::MIRROR);
  raw->SetTexture(first);
  // In the second round the image holds a texture now called "sea at dusk", while the style knows
  // only "sea". Resolving therefore has to go by the name that the picture had at first.
  for (int i = 0; i < 2; ++i) {
    style->texture = Texture::New(8, 8);
    style->texture->SetName("sea");
    raw->Get<AbstractSkinResolver>()->Resolve();
    EXPECT_EQ(raw->GetTexture(), style->texture);
    EXPECT_EQ(style->texture->WrapY(), WrapMode::MIRROR);
    // The world may name its pictures anew.
    style->texture->SetName("sea at dusk");
  }
}

TEST_F(SkinsTest, SeasonChoosesTheAnimationOfAPlace) {
  const auto show = [&] {
    return Show(
        "<Stack at='center' size='90' name='place'><Stack with='SkinAnimationSpawner'>"
        "<Record field='_animationElements' newYear='false' parent='#place'><Template field='_template'>"
        "<FigureGraphic with='GameSkeletalUiAnimation' name='plain' figure='spirit'/></Template></Record>"
        "<Record field='_animationElements' newYear='true' parent='#place'><Template field='_template'>"
        "<FigureGraphic with='GameSkeletalUiAnimation' name='festive' figure='spirit'/></Template></Record>"
        "</Stack></Stack>");
  };
  // Only the spawner itself is there.
  EXPECT_EQ(show()->ChildCount(), 1u) << "there is no game";
  GameTable::Get().IsRunning = [] { return true; };
  EXPECT_TRUE(show()->Find("plain"));
  GameTable::Get().GetBoolParameter = [](auto&) { return true; };
  const auto place = show();
  EXPECT_TRUE(place->Find("festive"));
  // The spawner and one figure: the record for the other season adds nothing.
  EXPECT_EQ(place->ChildCount(), 2u);
  // The first child is the spawner, and its figure has to go with it although it hangs on the
  // place and not on the spawner.
  place->Child(0).Destroy();
  engine.StepFrame();
  EXPECT_EQ(place->ChildCount(), 0u);
}

TEST_F(SkinsTest, BackgroundIsCentredAndBandsFillTheRest) {
  const auto background =
      Show("<Stack at='top left' size='1000 2000'><ScreenBackground/></Stack>")->GetBelow<GameBgCanvas>();
  background->SetTexture(Texture::New(1280, 1600));
  engine.StepFrame();
  const auto image = background->GetBelow<RawImage>();
  // A width of 1000 shows 1000 / 1280 = 0.78125 of the picture, and half of the rest, 0.109375, is
  // cut off on either side.
  EXPECT_FLOAT_EQ(image->Part().x, 0.109375f);
  EXPECT_FLOAT_EQ(image->Part().width, 0.78125f);
  EXPECT_EQ(Place(image->GetObject()).height, 1600);
  // The picture leaves 2000 - 1600 = 400 free, 200 at each end. The bands are 220 high, so each
  // overlaps the picture by 20 and no gap opens.
  EXPECT_EQ(Place(background->GetObject().Child(1)).height, 220);
  EXPECT_EQ(Place(background->GetObject().Child(2)).height, 220);
  // At exactly the height of the picture nothing is left to fill, so the band is switched off.
  background->GetObject().Parent()->GetRect().Style().height = 1600;
  background->GetObject().Parent()->GetRect().MarkForRebuild();
  engine.StepFrame();
  EXPECT_FALSE(background->GetObject().Child(1).IsActive());
}

TEST_F(SkinsTest, WorldBackgroundHasWholeTilesInThrees) {
  const auto screen = SceneObject::New("Screen");
  screen->Add<AppSize>();
  screen->Add<GameScaler>();
  const auto object = SceneObject::New("Background");
  const auto renderer = object->Add<SpriteRenderer>();
  renderer->SetDrawMode(PictureStyle::Mode::TILED);
  renderer->SetSprite(SpriteOf("tile", 512, 8));
  object->Add<GameBgWorldOrthographic>();
  // Three tiles of 512 make a step of 1536, and the width is rounded up to whole steps: 2400 needs
  // two, 3600 needs three, and 3072 is exactly two and gets no third.
  for (const auto& [width, size] :
       {std::pair(2400, 3072.0f), {1000, 1536.0f}, {3072, 3072.0f}, {3600, 4608.0f}}) {
    engine.device.screen = {width, 1000};
    engine.Advance(0.1);
    EXPECT_EQ(renderer->Size(), (Vector2{size, 1024})) << width;
  }
}

}  // namespace
