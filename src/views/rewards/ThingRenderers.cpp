// Rewards that are things: items, medals, looks, skills.

#include <limits>

#include "data/items/ArtifactData.h"
#include "data/rewards/RewardInfoExt.h"
#include "data/rows/DicAssetsExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/skills/Skills.h"
#include "data/tables/DictExt.h"
#include "data/tables/DictWrappers.h"
#include "framework/app/Game.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicOptions.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/user/UserManager.h"
#include "views/looks/AprView.h"
#include "views/medals/MedalView.h"
#include "views/rewards/ArtifactRewardRender.h"
#include "views/rewards/RewardsRender.h"
#include "views/rows/TitleIconValueBackground.h"

using namespace protocol::consts;

namespace {

// Held in 64 bits like the params, so it equals 4294967295 and not -1.
constexpr int64_t LOCKED_ITEM = std::numeric_limits<uint32_t>::max();

// As with amounts, RewardInfo has to be there; SetRewards sees to it for the rewards of a list.
const std::vector<int64_t>& Params(const RewardData& reward) { return reward.RewardInfo()->Params; }

// Gives the provider only if its tables are there too, so one check of the result covers both.
Ref<IDictProvider> Tables() {
  const auto provider = Game::Find<IDictProvider>();
  return provider && provider->D() ? provider : Ref<IDictProvider>();
}

// The lock and the question mark need no tables and are drawn even without them. A negative id
// draws nothing, and neither does a real one while the tables are missing.
void DrawItem(RewardBox& box, int64_t artikulId, std::optional<int32_t> count = {}) {
  const auto tables = Tables();
  // Has to be asked first, as the marker is positive and would otherwise be looked up as an
  // ordinary id.
  if (artikulId == LOCKED_ITEM) {
    box.AddPicture("ui/lock");
  } else if (artikulId == 0) {
    box.AddPicture("❔");
  } else if (artikulId > 0 && tables) {
    box.AddItem(ArtikulData::Create(static_cast<uint32_t>(artikulId), *tables))->SetStackSizeExternal(count);
  }
}

void DrawItems(RewardBox& box, const RewardData& reward) {
  // RewardsRender puts rewards with CustomParams into a box of their own, although the entry below
  // says ITEMS. Their cards come later from the drop manager, so the params aren't read here.
  if (reward.CustomParams) {
    box.AddDrop(reward);
    return;
  }
  for (const int64_t artikulId : Params(reward)) {
    DrawItem(box, artikulId);
  }
}

/// Kinds, each with how many there are.
void DrawStacks(RewardBox& box, const RewardData& reward) {
  const auto& params = Params(reward);
  // Params are pairs of id and count: {501, 3, 502, 1} draws three of 501 and one of 502. An id at
  // the end without its count is left out.
  for (size_t i = 0; i + 1 < params.size(); i += 2) {
    DrawItem(box, params[i], static_cast<int32_t>(params[i + 1]));
  }
}

/// The items of offers in the market, as they are sold there.
void DrawMarketItems(RewardBox& box, const RewardData& reward) {
  const auto tables = Tables();
  const auto player = tables ? Game::Instance()->Get<UserManager>() : Ref<UserManager>();
  for (const int64_t optionId : Params(reward)) {
    const auto option =
        tables ? DictExt::TryGetMarketOptionsDic(tables->D(), static_cast<uint32_t>(optionId)) : nullptr;
    // One option may hold several artifacts, and each gets a card. An option that isn't in the
    // tables is skipped by the loop's condition.
    for (int i = 0; option && i < option->artifacts_size(); ++i) {
      // A copy of its own, so the artifact doesn't point into the static tables.
      const auto record = std::make_shared<protocol::ArtifactInfo>(option->artifacts(i));
      const auto artifact = ArtifactData::Create(record, player ? player->User() : Ref<UserData>(), *tables);
      box.AddItem(artifact);
    }
  }
}

void DrawItemGroup(RewardBox& box, const RewardData& reward) {
  const auto tables = Tables();
  // One card stands for the whole group: its icon comes from the row of the reward type, and the
  // params aren't read. Without a row nothing is drawn.
  const auto row = tables ? DictExt::GetRewardDic(tables->D(), reward.RewardId()) : nullptr;
  if (row) {
    box.AddAsset(RewardDicExt::GetIconAssetId(*row));
  }
}

void DrawMedals(RewardBox& box, const RewardData& reward) {
  const auto tables = Tables();
  for (const int64_t param : Params(reward)) {
    const auto medalId = static_cast<uint32_t>(param);
    // Checked before the view is made, so that an unknown medal leaves no blank card behind.
    if (tables && DictExt::GetMedalDic(tables->D(), medalId)) {
      box.Add<MedalView>("MedalReward")
          ->SetData(tables->WrappersStorage()->MedalsDicStorage->GetWrapper(medalId));
    }
  }
}

Ref<AprDicWrapper> LookOf(const IDictProvider& tables, int64_t aprId) {
  return tables.WrappersStorage()->AprDicStorage->GetWrapper(static_cast<uint32_t>(aprId));
}

void DrawLooks(RewardBox& box, const RewardData& reward) {
  const auto tables = Tables();
  for (const int64_t aprId : Params(reward)) {
    if (tables) {
      box.Add<AprView>("LookReward")->SetData(LookOf(*tables, aprId));
    }
  }
}

/// A medal has one look for all, or one for each cult and gender, of which the player gets his own.
void DrawSuitingLook(RewardBox& box, const RewardData& reward) {
  const auto tables = Tables();
  const auto users = Game::Find<UserManager>();
  const auto player = users ? users->User() : Ref<UserData>();
  // A single look is taken without asking whether it suits the player.
  const bool isForAll = Params(reward).size() == 1;
  for (const int64_t aprId : Params(reward)) {
    const auto look = tables ? LookOf(*tables, aprId) : Ref<AprDicWrapper>();
    // With several, the first that suits wins: if only the second of four does, that one is shown.
    // While the player isn't known, the first look found will do, and if none suits, nothing is
    // drawn.
    if (look && (isForAll || !player || aprs::AprData::IsAppropriateApr(*look->Data(), *player))) {
      box.Add<AprView>("LookReward")->SetData(look);
      // One card at most, even if further looks would suit.
      return;
    }
  }
}

void DrawSkills(RewardBox& box, const RewardData& reward) {
  SkillCollection sum;
  // Goes through all infos of the reward and adds them up first, so the rows show the sum and not
  // each info by itself.
  for (const auto& info : reward.RewardInfoList) {
    sum = sum + SkillCollection(info.Params);
  }
  const auto tables = Tables();
  int index = 0;
  for (const auto& [id, skill] : sum) {
    // A skill whose sum is zero gets no row, nor does one that the tables don't know.
    const auto row = tables && !skill.IsZero() ? DictExt::GetUserSkillDic(tables->D(), id) : nullptr;
    if (row) {
      const auto line = box.Add<TitleIconValueBackground>("SkillValueRow");
      // Counts only rows that are drawn: of three skills with the second at zero, the others get 0
      // and 1, without a gap.
      line->SetIndex(index++);
      line->SetTitle(UserSkillDicExt::GetTitle(*row));
      line->SetIconAssetId(UserSkillDicExt::GetIconAssetId(*row));
      line->SetTextValue(skill.ToFormattedString());
    }
  }
}

const RewardRenderers::Entry items({ARTIFACTS_REWARD, ARTIFACTS_ON_QUALITY_REWARD, BONUSES_REWARD},
                                   RewardPlace::ITEMS, DrawItems);
const RewardRenderers::Entry stacks({STACKABLE_ARTIFACT_REWARD}, RewardPlace::ITEMS, DrawStacks);
const RewardRenderers::Entry marketItems({MARKET_ARTIFACT_REWARD}, RewardPlace::ITEMS, DrawMarketItems);
const RewardRenderers::Entry itemGroup({ARTIKUL_GROUP_REWARD}, RewardPlace::ITEMS, DrawItemGroup);
const RewardRenderers::Entry medals({MEDAL_REWARD}, RewardPlace::ITEMS, DrawMedals);
const RewardRenderers::Entry looks({APR_REWARD}, RewardPlace::ITEMS, DrawLooks);
const RewardRenderers::Entry suitingLook({VIEWS_REWARD}, RewardPlace::ITEMS, DrawSuitingLook);
// In a box of its own, so two such rewards make two tables, each counting its rows from 0.
const RewardRenderers::Entry skills({USER_SKILLS_REWARD, USER_BONUS_SKILLS_REWARD}, RewardPlace::OWN,
                                    DrawSkills);

}  // namespace
