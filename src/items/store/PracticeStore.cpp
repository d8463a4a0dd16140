/*
 * Acts out a purchase with a dialog and keeps the unconfirmed ones in a JSON file. Start comes
 * first, since it sets the listener and the products that the other calls rely on; Start, Buy and
 * Deliver then only launch routines, which report a frame or more later. Sell adds a purchase to
 * the list and saves it before the listener hears of it. From then on it is handed over by each
 * Deliver once paid, until Confirm takes it out.
 */
#include "items/store/PracticeStore.h"

#include <algorithm>

#include "app/AppParts.h"
#include "engine/io/Files.h"
#include "engine/io/Json.h"
#include "engine/Time.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "items/store/UiapWrapperGoogle.h"
#include "ui/canvas/ConfirmationMessage.h"
#include "ui/windows/DialogWindow.h"

using GameLocalization::GetValue;

namespace bank {

namespace {

// Initialising the constant is what registers the factory, so no other code has to name this
// store.
const bool IS_KNOWN = AppParts::Add(&AppParts::UiapWrapper, [](IApp&) -> Ref<Object> {
  return Make<UiapWrapperGoogle>(Make<PracticeStore>());
});

constexpr const char* FILE_NAME = "practice_store.json";

// A receipt: texts within texts, as stores write them.

struct PurchaseRecord {
  std::string orderId;
  std::string productId;
  int purchaseState = 0;
  int64_t purchaseTime = 0;

  void Fields(JsonFields& json) {
    json("orderId", orderId);
    json("productId", productId);
    json("purchaseState", purchaseState);
    json("purchaseTime", purchaseTime);
  }
};
struct SignedRecord {
  std::string json;
  void Fields(JsonFields& fields) { fields("json", json); }
};
struct Receipt {
  std::string Store = "Practice";
  std::string Payload;

  void Fields(JsonFields& json) {
    json("Store", Store);
    json("Payload", Payload);
  }
};

}  // namespace

void PracticeStore::Purchase::Fields(JsonFields& json) {
  json("Id", Id);
  json("OrderId", OrderId);
  json("Time", Time);
  json("IsPaid", IsPaid);
}

void PracticeStore::Start(const std::vector<StoreProduct>& wanted, IStoreListener& listener) {
  // Only the address is kept, so the listener must outlive the routines. The wrapper that passes
  // itself here also holds the store.
  _listener = &listener;
  _products = wanted;
  Routine::Start(Open());
}

Task<> PracticeStore::Open() {
  co_await NextFrame();
  for (auto& product : _products) {
    product.IsAvailable = true;
  }
  if (const auto stored = Files::Get().ReadNow(FILE_NAME)) {
    FromJson(*stored, _purchases);
  }
  // A purchase put off was saved with IsPaid false, and being read back is what makes it paid.
  // Nothing is handed over here: that waits for Deliver.
  for (auto& purchase : _purchases) {
    purchase.IsPaid = true;
  }
  _listener->OnInitialized(_products);
}

void PracticeStore::Buy(const std::string& id) {
  const auto product = std::ranges::find(_products, id, &StoreProduct::Id);
  // Thrown before any routine starts, so the caller of Buy can still catch it; UIAPBillingProvider
  // turns it into Fail.
  if (product == _products.end()) {
    throw std::invalid_argument("The store has no product " + id);
  }
  Routine::Start(Sell(*product));
}

// Takes the product by value, because the routine outlives Buy and a new Start replaces the list
// it came from.
Task<> PracticeStore::Sell(StoreProduct product) {
  // The game has just told the player what comes now.
  co_await Seconds(1);
  // Paid or put off, an unconfirmed purchase blocks another one of the same product, and no dialog
  // appears.
  if (std::ranges::find(_purchases, product.Id, &Purchase::Id) != _purchases.end()) {
    _listener->OnPurchaseFailed(
        product, {PurchaseFailureDescription::DuplicateTransaction, "The last purchase isn't over"});
    co_return;
  }
  // The three buttons and the closing of the window all complete this one source, on which the
  // routine waits.
  const auto answer = Make<CompletionSource<Decision>>();
  const auto button = [&](const char* label, Decision decision, DialogButtonsConfig::ButtonColors color) {
    return DialogWindowButton{.Label = GetValue(label),
                              .ColorOfButton = color,
                              .ButtonCallback = {answer, &CompletionSource<Decision>::Complete, decision}};
  };
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue("PRACTICE_STORE/TITLE");
  args->Description = StringExt::Replacer(GetValue("PRACTICE_STORE/DESCRIPTION"),
                                          {{"price", product.Price + " " + product.Currency}});
  args->Buttons = {button("PRACTICE_STORE/PAY", Decision::PAY, DialogButtonsConfig::GREEN),
                   button("PRACTICE_STORE/LATER", Decision::LATER, DialogButtonsConfig::BLUE),
                   button("CANCEL", Decision::CANCEL, DialogButtonsConfig::RED)};
  IApp::Instance().ConfirmationMessageController().Hide();
  // Without this, a window closed by other means than a button would leave the routine waiting for
  // an answer.
  DialogWindow::Show(args)->onClose += {answer, &CompletionSource<Decision>::Complete, Decision::CANCEL};
  const Decision decision = co_await answer->Result();
  if (decision == Decision::CANCEL) {
    co_await NextFrame();
    _listener->OnPurchaseFailed(product, {PurchaseFailureDescription::UserCancelled, "The player won't pay"});
    co_return;
  }
  // On the device at once: the program may end any moment.
  const int64_t now = Time::UtcMillis();
  // The time makes the order differ from earlier ones of the same product: product 12 at
  // 1700000000000 gets "practice-12-1700000000000".
  const Purchase purchase{product.Id, "practice-" + product.Id + "-" + std::to_string(now), now,
                          decision == Decision::PAY};
  _purchases.push_back(purchase);
  Save();
  co_await NextFrame();
  // Looks at the local copy, as the list may have changed during the frame that has passed.
  if (purchase.IsPaid) {
    _listener->ProcessPurchase(ProductOf(purchase));
  } else {
    _listener->OnPurchaseDeferred(product);
  }
}

void PracticeStore::Deliver() { Routine::Start(DeliverPaid()); }

Task<> PracticeStore::DeliverPaid() {
  co_await NextFrame();
  // Goes through a copy: a listener may call Confirm while it is told, which erases from the list
  // itself.
  for (const Purchase& purchase : std::vector(_purchases)) {
    if (purchase.IsPaid) {
      _listener->ProcessPurchase(ProductOf(purchase));
    }
  }
}

// Goes by the product's id, not by the order. An id that isn't in the list changes nothing, though
// the file is written again.
void PracticeStore::Confirm(const StoreProduct& product) {
  std::erase_if(_purchases, [&](const Purchase& purchase) { return purchase.Id == product.Id; });
  Save();
}

StoreProduct PracticeStore::ProductOf(const Purchase& purchase) const {
  const auto found = std::ranges::find(_products, purchase.Id, &StoreProduct::Id);
  // Perhaps it isn't sold any more.
  StoreProduct product = found == _products.end() ? StoreProduct{.Id = purchase.Id} : *found;
  // Built from the inside out: the order's JSON becomes the text "json" of a second object, whose
  // JSON becomes the text "Payload" of the receipt. A reader has to parse three times to reach
  // orderId.
  const SignedRecord record{ToJson(PurchaseRecord{purchase.OrderId, purchase.Id, 0, purchase.Time})};
  product.Receipt = ToJson(Receipt{.Payload = ToJson(record)});
  return product;
}

// Replaces the whole list, also with an empty one, or the last confirmed purchase would come back
// at the next start.
void PracticeStore::Save() const { Files::Get().Write(FILE_NAME, ToJson(_purchases)); }

}  // namespace bank
