/*
 * Groundwork for tests that put single views on a running application. Show turns a piece of XML
 * into a live object on the top layer, GiveTables starts a small game that holds the given table
 * rows, and TestPayer stands in for a purse and keeps each refused price.
 */
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "data/cost/Payer.h"
#include "protocol/Common.pb.h"
#include "tests/data/GivenDicts.h"
#include "tests/framework/SmallGame.h"
#include "tests/ui/TestApp.h"

/// A purse whose refusals are counted.
class TestPayer final : public Payer {
 public:
  double Balance(MoneyType type) const override { return MoneyExt::GetValue(_money, type); }
  void Refuse(const Money& price) override { refused.push_back(price); }
  void SetMoney(const Money& money) {
    // The money is replaced before ChangedEvent, so that a listener asking for Balance gets the
    // new value.
    _money = money;
    ChangedEvent();
  }

  std::vector<Money> refused;

 private:
  Money _money;
};

/// Views on the application's canvas, in a game with a few tables.
struct ViewsTest : testing::Test {
  // Takes away the game that GiveTables may have started, so that the next test doesn't find it.
  ~ViewsTest() override { Game::SetInstance({}); }

  template <class T = SceneObject>
  Ref<T> Show(const std::string& xml) {
    const auto shown = Templates::Get().Parse(xml)->Copy(&app.TopLayer());
    // One frame passes before the object is handed out, so a test meets it after its first step.
    app.test.StepFrame();
    return shown->Get<T>();
  }
  Ref<GivenDicts> GiveTables(const std::string& rows) {
    const auto tables = Make<GivenDicts>(rows);
    SmallGame::Run()->Add<IDictProvider>(tables);
    return tables;
  }

  static Money Of(double crystals, double diamonds = 0) {
    return Money::FromResources(
        std::vector<Money::Part>{{MoneyType::CRYSTALS, crystals}, {MoneyType::DIAMONDS, diamonds}});
  }

  TestApp app;
};
