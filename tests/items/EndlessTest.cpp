#include <gmock/gmock.h>

#include "data/player/UserData.h"
#include "engine/testing/TestEngine.h"
#include "framework/time/BackTime.h"
#include "items/endless/EndlessPaymentOptionsListModel.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModServices.pb.h"
#include "session/bank/BankModel.h"
#include "session/bank/DevPayloadPrefs.h"
#include "session/bank/UIAPBillingModel.h"
#include "session/login/ServerTimeManager.h"
#include "tests/data/GivenDicts.h"
#include "tests/framework/SmallGame.h"

using namespace bank;
using protocol::services::ProtoGetEndlessPaymentOptionsAns;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Cards 1 to 6 with twins 11 to 16; the second one costs real money, the others nothing. The list ends at
/// 100 s.
std::string Rows() {
  std::string rows = R"(
    parameters { name: "default_currency_code" value: "USD" } currencies { currency_id: 1 currency_code: "USD" }
    endless_payment_option_lists { endless_payment_option_list_id: 7 option_ids: [ 1, 2, 3, 4, 5, 6 ]
                                   show_discount: true expiration_date: 100000 }
    endless_payment_option_lists { endless_payment_option_list_id: 8 option_ids: [ 5, 6 ] show_discount: true
                                   expiration_date: 200000 })";
  for (int id = 1; id <= 6; ++id) {
    const std::string price = id == 2 ? " external_money { currency_id: 1 external_money: 2 }" : "";
    rows += "endless__payment_options_list_options { discount_option_id: " + std::to_string(id + 10) +
            " base_option { option_id: " + std::to_string(id) + price + " } }" +
            "endless__payment_options_list_options { base_option { option_id: " + std::to_string(id + 10) +
            price + " } }";
  }
  return rows;
}

/// Takes no money.
class Till final : public IBillingProvider {
 public:
  BillingProviderId ProviderId() const override { return BillingProviderId::Uiap; }
  void SetToken(const std::string&) override {}
  void GetBalance(Callback<void(double)>) override {}
  std::string GetCurrencyCode(const AbstractBillingModel& model) const override {
    return model.GetDefaultCurrencyCode();
  }
  void RunPurchase(const Ref<AbstractBillingModel>&, const Ref<BankOptionData>&, const std::string&,
                   StatusCallback) override {}
};

struct Clock final : ICurrentTimeProvider {
  uint64_t GetUnixTimeMilliseconds() const override { return now; }
  uint64_t now = 10'000;
};

struct EndlessTest : testing::Test {
  ~EndlessTest() override { Game::SetInstance({}); }

  void OpenStore() { billing->SetValidProducts({{.Id = "2", .Price = "2"}, {.Id = "12", .Price = "1"}}); }
  /// What the server tells: everything, with some of it taken.
  static ProtoGetEndlessPaymentOptionsAns Told(const std::vector<uint32_t>& taken, uint32_t list = 7) {
    ProtoGetEndlessPaymentOptionsAns answer;
    answer.set_list_id(list);
    for (const uint32_t id : {1, 2, 3, 4, 5, 6, 11, 12, 13, 14, 15, 16}) {
      auto& told = *answer.add_options();
      told.set_option_id(id);
      told.set_is_purchased(std::ranges::count(taken, id) > 0);
    }
    return answer;
  }
  static std::vector<uint32_t> IdsOf(const EndlessPaymentOptionsListModel::Cards& cards) {
    std::vector<uint32_t> ids;
    for (const auto& card : cards) {
      ids.push_back(card->Option->OptionId());
    }
    return ids;
  }
  std::vector<uint32_t> Open() const {
    EndlessPaymentOptionsListModel::Cards open;
    std::ranges::copy_if(model->AllCards(), std::back_inserter(open),
                         [](const auto& card) { return card->IsOpen(); });
    return IdsOf(open);
  }

  TestEngine test;
  Clock clock;
  const Ref<SmallGame> game = SmallGame::Run();
  const Ref<GivenDicts> dicts = Make<GivenDicts>(Rows());
  const Ref<UserData> user = Make<UserData>(std::make_shared<protocol::UserInfo>());
  const Ref<UIAPBillingModel> billing =
      (game->Add<IDictProvider>(dicts),
       Make<UIAPBillingModel>(nullptr, Make<DevPayloadPrefs>(), Make<Till>(), game, user));
  const Ref<BankModel> offers = Make<BankModel>(user, dicts, billing);
  const Ref<EndlessPaymentOptionsListModel> model =
      Make<EndlessPaymentOptionsListModel>(10, 4, game, clock, dicts, offers, user);
};

TEST_F(EndlessTest, EachCardOpensTheNext) {
  OpenStore();
  struct {
    std::vector<uint32_t> taken;
    std::vector<uint32_t> shown;
    std::vector<uint32_t> open;
  } const CASES[] = {
      {{}, {1, 2, 3, 4}, {1}},
      {{1}, {2, 3, 4, 5}, {2}},
      {{1, 2}, {3, 4, 5, 6}, {3}},
      {{1, 2, 3}, {3, 4, 5, 6}, {4}},
      {{1, 2, 3, 4, 5, 6}, {3, 4, 5, 6}, {}},
  };
  for (const auto& [taken, shown, open] : CASES) {
    SCOPED_TRACE(testing::PrintToString(taken));
    model->SetInfo(Told(taken));
    EXPECT_EQ(IdsOf(model->GetCardForDisplay()), shown);
    EXPECT_EQ(Open(), open);
    EXPECT_EQ(model->IsAvail(), !open.empty());
    EXPECT_EQ(model->IsFree(), !open.empty() && open.front() != 2);
  }
}

TEST_F(EndlessTest, WithoutTheStoreNothingBehindAPaidCardCanBeHad) {
  model->SetInfo(Told({1}));
  EXPECT_EQ(IdsOf(model->AllCards()), std::vector<uint32_t>({1, 3, 4, 5, 6}));
  EXPECT_THAT(Open(), IsEmpty());
  OpenStore();
  EXPECT_TRUE(model->RebuildCards());
  EXPECT_THAT(Open(), ElementsAre(2)) << "it has only been slow";
}

TEST_F(EndlessTest, ATwinIsTakenWithItsDearerCard) {
  OpenStore();
  model->SetInfo(Told({1}));
  const auto dear = model->AllCards()[1]->Option;
  model->SetIsDiscountEnabled(true);
  EXPECT_EQ(IdsOf(model->AllCards()), std::vector<uint32_t>({11, 12, 13, 14, 15, 16}));
  EXPECT_THAT(Open(), ElementsAre(12));
  model->SetInfo(Told({1}));
  EXPECT_THAT(Open(), ElementsAre(12)) << "also after the next answer";
  EXPECT_EQ(model->TryGetCard(*dear), model->AllCards()[1]) << "it was still being paid for";

  model->SetIsDiscountEnabled(false);
  EXPECT_THAT(model->AllCards(), IsEmpty());
}

TEST_F(EndlessTest, AListRunsUntilItsEndAndStaysForTheLastChance) {
  EXPECT_FALSE(model->IsAvail());
  model->SetInfo(Told({}));
  const auto list = model->TryGetCurrentList();
  ASSERT_TRUE(list);
  EXPECT_EQ(list->BackTime->OriginalValue(), 90);
  clock.now = 150'000;
  model->SetInfo(Told({1}));
  EXPECT_EQ(model->TryGetCurrentList(), list);
  model->ResetList();
  EXPECT_FALSE(model->TryGetCurrentList()) << "it is over";

  model->SetInfo(Told({}, 8));
  EXPECT_EQ(IdsOf(model->AllCards()), std::vector<uint32_t>({5, 6}));
  model->SetInfo(Told({}, 9));
  EXPECT_THAT(model->AllCards(), IsEmpty()) << "there is no such list";
  EXPECT_FALSE(model->IsAvail());
}

TEST_F(EndlessTest, ANewListBeginsAtItsFullPrices) {
  OpenStore();
  model->SetInfo(Told({}));
  model->SetIsDiscountEnabled(true);
  model->SetInfo(Told({}, 8));
  EXPECT_EQ(IdsOf(model->AllCards()), std::vector<uint32_t>({5, 6}));
  EXPECT_FALSE(model->IsDiscountEnabled());
}

}  // namespace
