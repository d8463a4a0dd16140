/*
 * Posts a receipt until the back end answers or the token is no longer pending. SubmitReceipt
 * returns the token at once, while a routine repeats the request and leaves the final answer to
 * HandleAnswer. Trouble with the connection only costs another attempt; an answer without success
 * fails the token.
 */
#include "items/store/ReceiptProcessorService.h"

#include "engine/EnumNames.h"
#include "engine/io/Json.h"
#include "framework/Debug.h"
#include "items/store/RetryPause.h"

namespace bank {

void StoreReceiptProcessorResponse::Fields(JsonFields& json) {
  json("error_code", error_code);
  json("error_msg", error_msg);
}

std::string StoreReceiptProcessorResponse::ToString() const {
  const auto code = static_cast<Errors>(error_code.value_or(-1));
  return "error_code: " + std::string(EnumName(code)) + ", error_msg: " + error_msg;
}

Ref<ReceiptProcessorService::Token> ReceiptProcessorService::SubmitReceipt(HttpFields data) {
  const auto token = Make<Token>();
  // Comes before the routine, whose loop runs only while the token is pending.
  token->Run();
  Routine::Start(SubmitReceiptInternal(token, std::move(data)));
  return token;
}

Task<> ReceiptProcessorService::SubmitReceiptInternal(Ref<Token> token, HttpFields data) {
  RetryPause pause;
  int retries = 0;
  while (token->IsPending()) {
    const auto request = CreatePost(Uri());
    // Copied, not moved: the next attempt needs the same fields again.
    request->message.form = data;
    Send(request);
    co_await Until([&] { return request->IsDone(); });
    const HttpAnswer& answer = request->Answer();
    // An address still empty after Send counts as final, like an answer, and isn't tried again.
    const bool isRefusedHere = request->message.url.empty();
    if (answer.state == HttpState::FINISHED || answer.state == HttpState::ABORTED || isRefusedHere) {
      HandleAnswer(answer, *token);
      co_return;
    }
    if (answer.state == HttpState::FAILED) {
      Debug::LogWarning("SubmitReceipt Unexpected Error. Uri: {0} Retries: {1} Exception: {2}", Uri(),
                        retries++, answer.error);
    } else {
      Debug::LogWarning("SubmitReceipt ConnectionTimedOut or TimedOut expired");
    }
    // Waits 1, 2, 4, 8, 16, 32 and then 60 seconds each time. A token ended meanwhile stops the
    // loop before another request.
    co_await RealSeconds(pause.Next());
  }
}

void ReceiptProcessorService::HandleAnswer(const HttpAnswer& answer, Token& token) const {
  if (!token.IsPending() || answer.state == HttpState::ABORTED) {
    return;
  }
  if (!answer.IsSuccess()) {
    Debug::LogError("SubmitReceipt Failed StatusCode: {0} Message: {1} Uri: {2}", answer.status,
                    answer.statusText, Uri());
    token.Fail();
    return;
  }
  StoreReceiptProcessorResponse response;
  // Any error_code completes the token, even Fail: whoever waits must look at the code.
  if (FromJson(answer.body, response) && response.error_code) {
    token.Complete(response);
  } else {
    Debug::LogError("SubmitReceipt RawResponse: {0}", answer.body);
  }
}

}  // namespace bank
