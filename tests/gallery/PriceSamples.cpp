/*
 * Fills a gallery template with prices, cost buttons, rewards and item cards, so that their views
 * can be looked at without a server. Awake starts a small game, registers the tables in it and
 * makes one payer, which the prices and the buttons share. The views are filled first; the images
 * below them get their pictures last, by the asset ids they hold by then. OnDestroy disposes the
 * payer and clears the global game.
 */
#include "data/cost/Payer.h"
#include "data/items/ArtifactData.h"
#include "data/rewards/RewardInfoExt.h"
#include "data/tables/DictWrappers.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/Texture.h"
#include "engine/io/WholeFile.h"
#include "practice/content/Drawings.h"
#include "practice/content/EmojiPicture.h"
#include "practice/content/StaticData.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModMain.pb.h"
#include "tests/framework/SmallGame.h"
#include "views/dialogs/NotEnoughResourcesWindow.h"
#include "views/items/ArtifactView.h"
#include "views/price/Price.h"
#include "views/rewards/ArtifactRewardRender.h"
#include "views/rewards/RewardsRender.h"

using namespace protocol::consts;

namespace samples {
namespace {

// The tables are read from disk at the first call of D() and kept in a static, so later samples in
// the same process share them.
class PracticeTables final : public Object, public IDictProvider {
 public:
  const Dicts& D() const override {
    static const Dicts tables =
        std::make_shared<protocol::dic::Dictionaries>(practice::ReadStaticData("practice/data"));
    return tables;
  }
  const Ref<DictWrappersStorage>& WrappersStorage() const override { return _wrappers; }

 private:
  // Gets a reference to a provider that is still being built. D() uses no field, so it can already
  // be called from the storage's constructor.
  Ref<DictWrappersStorage> _wrappers = Make<DictWrappersStorage>(*this);
};

struct Purse final : Object, IBalanceSource {
  const Shared<const protocol::ResourceSet>& Money() const override { return money; }
  Shared<const protocol::ResourceSet> money;
};

Ref<BalancePayer> PayerOfSamples() {
  const auto purse = Make<Purse>();
  const auto money = std::make_shared<protocol::ResourceSet>();
  money->set_money_game(1500);
  money->set_money_real(20);
  money->set_energy(3);
  // The balance is put in before the payer is made, so a payer that reads it at once finds it.
  purse->money = money;
  return Make<BalancePayer>(purse);
}

// The numbers are handed on by position, so their order matters; the list may be empty.
RewardData Reward(uint32_t type, std::vector<int64_t> params) {
  RewardInfoDecorator info(type);
  info.Params = std::move(params);
  return RewardData(info);
}

/// What the content server would send, drawn here.
Ref<Texture> Draw(const std::string& assetId) {
  // Cuts at the first slash: "emoji/smile" gives "smile", "a/b/c" gives "b/c". Without a slash,
  // find returns npos, npos + 1 wraps to 0, and the whole id is the name.
  const auto name = assetId.substr(assetId.find('/') + 1);
  if (assetId.starts_with("emoji/")) {
    return Texture::Read(practice::DrawEmoji({name}, 128), name);
  }
  const auto file = WholeFile::Read("assets/pictures/" + name + ".svg");
  // A picture without a file gives an empty texture, not an error.
  return file ? Texture::Of(practice::DrawPicture(*file, 128)) : Ref<Texture>();
}

}  // namespace

/// Prices, rewards and items of the practice world, with its pictures.
class PriceSample final : public Component {
 public:
  void Awake() override {
    const auto game = SmallGame::Run();
    const auto tables = Make<PracticeTables>();
    game->Add<IDictProvider>(tables);
    _payer = PayerOfSamples();
    const Money prices[] = {
        Money::FromResource(MoneyType::CRYSTALS, 1200),
        Money::FromResource(MoneyType::DIAMONDS, 30),
        Money::FromResources(std::vector<Money::Part>{{MoneyType::CRYSTALS, 500}, {MoneyType::DIAMONDS, 80}}),
        Money::FromResources(std::vector<Money::Part>{
            {MoneyType::CRYSTALS, 10}, {MoneyType::DIAMONDS, 5}, {MoneyType::ENERGY, 2}}),
    };
    for (size_t i = 0; i < _prices.Count(); ++i) {
      // The four prices repeat: the sixth view, i = 5, gets prices[5 % 4], the 30 diamonds. The
      // buttons below are counted the same way.
      _prices[i]->Init(_payer, prices[i % std::size(prices)]);
    }
    for (size_t i = 0; i < _buttons.Count(); ++i) {
      _buttons[i]->Price().Init(_payer, prices[i % std::size(prices)]);
    }
    // Params are int64_t, so 4294967295, the largest unsigned 32-bit number, stays positive here.
    const std::vector<RewardData> rewards{
        Reward(RESOURCES_REWARD, {1500, 12, 3, 0, 4}),
        Reward(EXP_REWARD, {120}),
        Reward(RATING_POINTS, {0, 40}),
        Reward(ARTIFACTS_REWARD, {1, 3, 0, 4294967295}),
        Reward(STACKABLE_ARTIFACT_REWARD, {12, 5, 31, 40}),
        Reward(ARTIKUL_GROUP_REWARD, {}),
        Reward(MEDAL_REWARD, {51}),
        Reward(APR_REWARD, {3}),
        Reward(USER_SKILLS_REWARD, {0, 25, 0, 0, 0, 4, 0, 0, 10}),
    };
    for (const auto& list : _rewards.All()) {
      list->SetRewards(rewards).Render();
    }
    ShowItems(*tables);
    // Images without an asset id keep the look their template gives them.
    for (const auto& image : GetObject().AllBelow<GameRawImage>()) {
      if (!image->AssetId().empty()) {
        image->SetTexture(Draw(image->AssetId()));
        image->SetColor(WHITE);
      }
    }
    for (const auto& image : GetObject().AllBelow<GameImage>()) {
      const std::string& id = image->AssetId();
      if (!id.empty()) {
        image->SetSprite(Pictures::Get().Find(id.substr(id.find('/') + 1)));
        image->SetColor(WHITE);
      }
    }
  }
  void OnDestroy() override {
    // The payer is made in Awake, so this counts on Awake having run.
    _payer->Dispose();
    Game::SetInstance({});
  }

 private:
  void ShowItems(const IDictProvider& tables) {
    const uint32_t kinds[] = {1, 2, 3, 4, 11, 12};
    std::vector<Ref<ArtifactData>> all;
    // The items differ in state: the first is fresh, the second a favourite, the third the most
    // powerful, the fourth has 0 as its first skill, and the fifth is in slot 1 while the others
    // are in slot 60. The sixth has none of these marks.
    for (size_t i = 0; i < std::size(kinds); ++i) {
      const auto record = std::make_shared<protocol::ArtifactInfo>();
      record->set_art_id(i + 1);
      record->set_artikul_id(kinds[i]);
      for (const double skill : {i == 3 ? 0.0 : 7.0, 10.0, 1.0}) {
        record->mutable_skills()->add_art_skills(skill);
      }
      const auto artifact = ArtifactData::Create(record, {}, tables);
      artifact->SetIsFresh(i == 0);
      artifact->SetIsFavorite(i == 1);
      artifact->SetIsMostPowerful(i == 2);
      artifact->SlotType = InventorySlotType::USER;
      artifact->SetSlotId(i == 4 ? 1 : 60);
      all.push_back(artifact);
    }
    for (size_t i = 0; i < _items.Count(); ++i) {
      _items[i]->SetArgs({.ViewOptions = ArtifactViewOptions::EnableIsEquippedIcon});
      _items[i]->SetData(all[i % all.size()]);
    }
    // The template may lack this field. The reward itself has no params: its cards get the items
    // after Render, because the ArtifactRewardRender is looked up below the rendered list.
    if (_drop) {
      RewardData drop = Reward(ARTIFACTS_REWARD, {});
      drop.CustomParams = RewardDropParams{};
      _drop->SetRewards({drop}).Render();
      const auto cards = _drop->GetObject().GetBelow<ArtifactRewardRender>();
      cards->SetArtifacts(all);
    }
  }

  Ref<BalancePayer> _payer;
  AuthoredList<Price> _prices{"_prices"};
  AuthoredList<ButtonWithCost> _buttons{"_buttons"};
  AuthoredList<RewardsRender> _rewards{"_rewards"};
  AuthoredList<ArtifactView> _items{"_items"};
  Authored<RewardsRender> _drop{"_drop", Field::MAY_MISS};
};

}  // namespace samples

COMPONENT(samples::PriceSample);
