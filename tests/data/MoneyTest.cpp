/*
 * Checks amounts of several currencies in two forms: Money, a value that holds no amount below
 * zero, and ResourceSet, a protocol record that may hold negative ones and is changed in place.
 * The tests go through arithmetic, comparison, rounding and conversion between the two, then
 * through the texts, rewards and payment bonuses built from them. Small helpers at the top build
 * both forms and read a set back as a list in a fixed order.
 */
#include <gmock/gmock.h>

#include <cmath>

#include "data/cost/Money.h"
#include "data/cost/PaymentBonusesDicExt.h"
#include "data/cost/ResourceSetExt.h"
#include "data/player/IBalanceSource.h"
#include "data/rewards/RewardInfoExt.h"
#include "engine/testing/TestEngine.h"
#include "framework/cost/MoneyUtils.h"
#include "framework/locale/GameLocalization.h"
#include "net/errors/FeatureCalls.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicOptions.pb.h"

using namespace protocol::consts;
using protocol::ResourceSet;
using testing::ElementsAre;
using testing::Pair;

namespace {

/// In the order of the resources' ids.
ResourceSet Set(double crystals, double diamonds = 0, double energy = 0, double onyxes = 0,
                double fragments = 0) {
  // Create expects diamonds before crystals, while the tests pass crystals first, so the two are
  // swapped here.
  return MoneyUtils::Create(diamonds, crystals, energy, onyxes, fragments);
}

// Takes any record with these five fields, so it reads plain sets, nullable ones and deltas alike.
std::vector<double> Amounts(const auto& set) {
  return {set.money_game(), set.money_real(), set.energy(), set.new_resource(), set.colossus_fragments()};
}

Money Of(double crystals, double diamonds = 0, double energy = 0, double onyxes = 0) {
  return Money::FromResourceSet(Set(crystals, diamonds, energy, onyxes));
}

TEST(Money, TakesWhatIsAboveZero) {
  EXPECT_EQ(Of(150, 2).ToString(), "crystals: 150; diamonds: 2");
  EXPECT_EQ(Of(150, 2).Type(), MoneyType::COMPLEX);
  EXPECT_EQ(Of(0, 7.5).ToString(), "diamonds: 7.5");
  EXPECT_EQ(Of(0, 7.5).Type(), MoneyType::DIAMONDS);
  EXPECT_EQ(Of(-3).ToString(), "Empty");
  // COMPLEX stands for a mix, so it cannot be the type of a single amount.
  EXPECT_THROW(Money::FromResource(MoneyType::COMPLEX, 5), MoneyException);

  // A zero amount keeps its type but has nothing to iterate over, and it equals an empty Money of
  // another type.
  const Money free = Money::FromResource(MoneyType::PORTAL_POINTS, 0);
  EXPECT_TRUE(free.IsEmpty());
  EXPECT_EQ(free.Type(), MoneyType::PORTAL_POINTS);
  EXPECT_EQ(std::ranges::distance(free), 0);
  EXPECT_EQ(free, Money());
}

TEST(Money, ReportsAnAmountBelowZero) {
  TestEngine test;
  // A negative amount does not throw here, unlike a subtraction that falls below zero. It yields
  // an empty value.
  EXPECT_EQ(Money::FromResource(MoneyType::CRYSTALS, -1).ToString(), "Empty");
}

TEST(Money, CountsEachCurrencyForItself) {
  EXPECT_EQ(Money() + Of(0, 0, 3), Of(0, 0, 3));
  EXPECT_EQ((Of(5, 0, 1) + Of(1, 2)).ToString(), "crystals: 6; energy: 1; diamonds: 2");
  EXPECT_EQ(Of(5, 2) - Of(5, 1), Of(0, 1));
  EXPECT_EQ(Of(5) - Of(5), Money());
  EXPECT_EQ(Of(5, 3) * 0.5, Of(2.5, 1.5));
  EXPECT_EQ(Of(5, 3) * -1, Money());
  EXPECT_EQ(Of(5, 2).CloneWithValue(MoneyType::DIAMONDS, 0), Of(5));
  EXPECT_EQ(Of(5).CloneWithValue(MoneyType::DIAMONDS, 3), Of(5, 3));
  EXPECT_NE(Of(5), Of(5, 1));
  // Amounts are compared exactly: in doubles 0.1 + 0.2 is slightly more than 0.3.
  EXPECT_NE(Of(0.1 + 0.2), Of(0.3));

  // The message names the currency that fell short. Taking 1 crystal and 1 diamond from 5 crystals
  // leaves 4 crystals, but -1 diamonds, so diamonds are named.
  for (const auto& [b, currency] : {std::pair(Of(6), "crystals"), std::pair(Of(1, 1), "diamonds")}) {
    try {
      Of(5) - b;
      FAIL() << b.ToString();
    } catch (const MoneyException& error) {
      EXPECT_EQ(error.what(),
                "Value of the " + std::string(currency) + " in the result Money is less then 0.");
    }
  }
}

TEST(Money, TellsWhatIsMissing) {
  // The lack is counted per currency: 15 - 10 = 5 crystals and 2 - 0 = 2 diamonds. A later call
  // that succeeds overwrites it with an empty value, and the argument may be left out.
  Money lack;
  EXPECT_FALSE(MoneyExt::IsEnough(Of(10), Of(15, 2), &lack));
  EXPECT_EQ(lack, Of(5, 2));
  EXPECT_TRUE(MoneyExt::IsEnough(Of(10), Of(4), &lack));
  EXPECT_EQ(lack, Money());
  EXPECT_TRUE(MoneyExt::IsEnough(Money(), Money()));

  // The delta is the first minus the second, and equal amounts such as the 2 diamonds are left
  // out. Collecting it in a map makes the check independent of the order of iteration.
  std::map<MoneyType, double> delta;
  for (const auto& [type, value] : MoneyExt::GetDelta(Of(10, 2, 1), Of(4, 2, 0, 3))) {
    delta[type] = value;
  }
  EXPECT_THAT(delta, ElementsAre(Pair(MoneyType::CRYSTALS, 6), Pair(MoneyType::ENERGY, 1),
                                 Pair(MoneyType::ONYXES, -3)));
}

TEST(Money, RoundsHalvesToEven) {
  // 2.5 goes down to 2 and 3.5 up to 4. The 0.5 energy becomes 0 and drops out altogether.
  EXPECT_EQ(MoneyExt::Round(Of(2.5, 3.5, 0.5)), Of(2, 4));
  EXPECT_EQ(MoneyExt::Floor(Of(0.4)), Money());
  EXPECT_EQ(MoneyExt::Ceiling(Of(0.4)), Of(1));
}

TEST(Money, BecomesAResourceSetIfItCan) {
  EXPECT_THAT(Amounts(static_cast<ResourceSet>(Of(1, 2, 3, 4))), ElementsAre(1, 2, 3, 4, 0));
  // A ResourceSet has no field for these points, so the conversion throws rather than lose them.
  EXPECT_THROW(std::ignore = static_cast<ResourceSet>(Money::FromResource(MoneyType::THEME_DUEL_POINTS, 1)),
               std::invalid_argument);
  EXPECT_EQ(ToMoneyType(ONYXES), MoneyType::ONYXES);
  EXPECT_THROW(ToMoneyType(UNKNOWN_RESOURCE), std::invalid_argument);
  // The two directions differ: a type without a resource gives UNKNOWN_RESOURCE, whereas that
  // value throws on the way back.
  EXPECT_EQ(ToResource(MoneyType::PORTAL_POINTS), UNKNOWN_RESOURCE);
}

TEST(ResourceSets, ChangeInPlace) {
  ResourceSet set = Set(2.5, 3.5, -2.5, -3.5, 0.5);
  EXPECT_EQ(&ResourceSetExt::Round(set), &set);
  EXPECT_THAT(Amounts(set), ElementsAre(2, 4, -2, -4, 0));
  ResourceSetExt::Add(set, Set(1, 1, 1, 1, 1));
  // After the addition the set holds 3, 5, -1, -3 and 1, and each of these is doubled.
  EXPECT_THAT(Amounts(ResourceSetExt::Multiply(set, 2)), ElementsAre(6, 10, -2, -6, 2));
  // Here the delta is the second minus the first, the reverse of MoneyExt::GetDelta: 5 - 1 = 4 and
  // 1 - 2 = -1.
  EXPECT_THAT(Amounts(ResourceSetExt::GetDelta(Set(1, 2), Set(5, 1))), ElementsAre(4, -1, 0, 0, 0));
}

TEST(ResourceSets, Compare) {
  EXPECT_TRUE(ResourceSetExt::GreaterOrEqual(Set(1, 2), Set(1, 2)));
  // Every currency has to reach the other's amount, so 9 crystals do not make up for a missing
  // diamond.
  EXPECT_FALSE(ResourceSetExt::GreaterOrEqual(Set(9, 1), Set(1, 2)));
  // Four amounts are smaller, but the fragments are equal, and that is enough to make the answer
  // false.
  EXPECT_FALSE(ResourceSetExt::Less(Set(0, 0, 0, 0, 1), Set(1, 1, 1, 1, 1)));
  EXPECT_TRUE(ResourceSetExt::IsZero(ResourceSet::default_instance()));
  EXPECT_FALSE(ResourceSetExt::IsZero(Set(std::nan(""))));
}

TEST(ResourceSets, TellHowOftenOneFits) {
  // The scarcest currency decides: 10 / 3 and 7 / 2 both give 3 whole times. Currencies that the
  // compared set has at 0 do not limit the result, so an empty one gives the largest 32-bit signed
  // number. A negative amount gives 0, not a negative count.
  const std::tuple<ResourceSet, ResourceSet, uint32_t> cases[] = {
      {Set(10, 0, 7), Set(3, 0, 2), 3}, {Set(10), Set(0), 2147483647}, {Set(99), Set(100), 0},
      {Set(10), Set(1, 1), 0},          {Set(-5), Set(1), 0},
  };
  for (const auto& [set, compared, expected] : cases) {
    EXPECT_EQ(ResourceSetExt::GetQuotient(set, compared), expected) << compared.DebugString();
  }
  // For Money the quotient keeps its fraction: 10 / 4 = 2.5 and 9 / 6 = 1.5, and the smaller one
  // is taken.
  EXPECT_EQ(ResourceSetExt::GetQuotient(Of(10, 9), Of(4, 6)), 1.5);
  EXPECT_EQ(ResourceSetExt::GetQuotient(Of(10), Of(4, 1)), 0);
  EXPECT_EQ(ResourceSetExt::GetQuotient(Of(10), Money()), std::numeric_limits<double>::max());
}

TEST(ResourceSets, LeaveOutWhatIsNotSet) {
  // -1 marks an amount that is not set. A zero turns into -1 on the way there and back into 0 on
  // the return.
  const auto nullable = ResourceSetExt::ToNullableResourceSet(Set(5, 0, 2));
  EXPECT_THAT(Amounts(nullable), ElementsAre(5, -1, 2, -1, -1));
  EXPECT_THAT(Amounts(NullableResourceSetExt::ToResourceSet(nullable)), ElementsAre(5, 0, 2, 0, 0));
  EXPECT_THAT(NullableResourceSetExt::GetResourcesesIds(nullable, -1), ElementsAre(CRYSTALS, ENERGY));
  // Nonzero includes negative amounts, so the -1 diamonds are listed.
  EXPECT_THAT(ResourceSetExt::GetNonZeroResourcesesIds(Set(0, -1, 2)), ElementsAre(DIAMONDS, ENERGY));
}

TEST(ResourceSets, ReadAsTexts) {
  TestEngine test;
  // The diamonds' text holds three plural forms separated by commas, and the number picks one: 22
  // takes the second.
  google::protobuf::RepeatedPtrField<protocol::dic::UIStringDic> texts;
  for (const auto& [key, text] :
       {std::pair("MONEY_GAME_ADDITION", "$(value)$ crystals"),
        std::pair("MONEY_REAL_ADDITION", "$(value)$ алмаз,$(value)$ алмаза,$(value)$ алмазов"),
        std::pair("NEW_RESOURCE_ADDITION", "$(value)$ onyxes"),
        std::pair("EXTERNAL_MONEY_ADDITION", "$(value)$ $(name)$"), std::pair("AND", "and")}) {
    auto& row = *texts.Add();
    row.set_key(key);
    row.set_value(text);
  }
  GameLocalization::UpdateLocalization(texts);
  EXPECT_EQ(ResourceSetExt::ToLocaleString(Set(1500, 0, 0, 20)), "1\u00A0500 crystals and 20 onyxes");
  // The reduced form writes 1500 as 1.5K, and the external money is joined on as the last part.
  EXPECT_EQ(ResourceSetExt::ToLocaleString(
                Set(1500), {.ExternalMoneyValue = 3, .ExternalMoneyName = "EUR", .NumberReduction = true}),
            "1.5K crystals and 3 EUR");
  EXPECT_EQ(ResourceSetExt::ToLocaleString(Set(0, 22)), "22 алмаза");
  // Without a value the external name stands alone, with no number in front.
  EXPECT_EQ(ResourceSetExt::ToLocaleString(Set(0), {.ExternalMoneyName = "a gift"}), "a gift");
  EXPECT_EQ(ResourceSetExt::ToLocaleString(Set(0)), "");
  EXPECT_THROW(ResourceSetExt::ToLocaleString(Money::FromResource(MoneyType::PORTAL_POINTS, 1)),
               std::invalid_argument);
}

TEST(Rewards, HoldAmountsWithoutFractions) {
  // 12.9 becomes 12, so the fraction is cut off and not rounded.
  const auto record = ResourceSetExt::ToRewardInfo(Set(12.9, 0, 3));
  EXPECT_THAT(Amounts(RewardInfoExt::ExtractResourceSet(record)), ElementsAre(12, 0, 3, 0, 0));
  // 5e9 does not fit in 32 bits, so this shows that the parameters are held in a wider type.
  const RewardData reward = ResourceSetExt::ToRewardData(Set(5e9));
  EXPECT_EQ(reward.RewardId(), uint32_t{RESOURCES_REWARD});
  EXPECT_THAT(reward.RewardInfo()->Params, ElementsAre(5'000'000'000, 0, 0, 0, 0));
}

TEST(Rewards, ShowSkillsAsOne) {
  google::protobuf::RepeatedPtrField<protocol::RewardInfo> records;
  for (const RewardTypes type :
       {USER_SKILLS_REWARD, CRYSTALS_REWARD, USER_BONUS_SKILLS_REWARD, CRYSTALS_REWARD}) {
    records.Add()->set_reward_id(type);
  }
  // The largest unsigned 32-bit value has to arrive as 4294967295 and not turn into -1.
  records[0].add_params(0xFFFFFFFF);
  const auto rewards = RewardInfoExt::ToRewardDataArray(records);
  // The two skill records merge into one entry at the place of the first, although another reward
  // lies between them. The two crystal rewards stay apart, which makes three.
  ASSERT_EQ(rewards.size(), 3);
  EXPECT_EQ(rewards[0].RewardInfoList.size(), 2);
  EXPECT_THAT(rewards[0].RewardInfo()->Params, ElementsAre(0xFFFFFFFFLL));
  EXPECT_EQ(rewards[1].RewardId(), uint32_t{CRYSTALS_REWARD});
}

TEST(PaymentBonuses, HaveATextForUpToTwoCurrencies) {
  protocol::dic::PaymentBonusesDic bonus;
  auto& text = *bonus.add_messages();
  text.set_content_string_id(protocol::dic::PaymentBonusesDic::TWO_COEFF_TOOL_TIP_TEXT);
  text.set_message("$(coef1)$ and $(coef2)$");
  *bonus.mutable_payment_coeff() = Set(1.5, 0, 0, 2);
  PaymentBonusesDicExt::Props props;
  // The text comes back with its placeholders, and the values to fill in are returned through
  // props. Currencies with a coefficient of 0 are skipped, so onyxes become the second pair.
  EXPECT_EQ(PaymentBonusesDicExt::GetToolTipText(bonus, props), "$(coef1)$ and $(coef2)$");
  EXPECT_THAT(props, ElementsAre(Pair("coef1", "1.5"), Pair("res_icon1", "crystal"), Pair("coef2", "2"),
                                 Pair("res_icon2", "onyx")));
  *bonus.mutable_payment_coeff() = Set(1, 1, 1);
  // Three currencies have no text of their own, so a fixed key is returned, and the entries left
  // in props by the call above are gone.
  EXPECT_EQ(PaymentBonusesDicExt::GetLocaleKeyForBank(bonus, props),
            "Payment Bonus Text - Unknown resources count");
  EXPECT_TRUE(props.empty());
}

}  // namespace
