#include "liveops/feedback/FeedbackFormService.h"

#include <algorithm>

#include "engine/io/Compression.h"
#include "engine/io/Workers.h"
#include "engine/text/ParseNumber.h"
#include "framework/Debug.h"

namespace {

constexpr int RESENDS = 2;
/// Longer values don't belong into an address-like text.
constexpr size_t MAX_URL_ENCODED = 256;

std::string PackLogs() {
  constexpr int LEVEL = 3;
  std::vector<ZipEntry> entries;
  for (auto& log : Debug::GetContent()) {
    entries.push_back({std::move(log.Title), std::move(log.Content)});
  }
  return ToBase64(Zip(entries, LEVEL));
}

std::optional<int32_t> ReadCode(std::string_view text) {
  constexpr std::string_view BLANKS = " \t\r\n";
  text.remove_prefix(std::min(text.find_first_not_of(BLANKS), text.size()));
  text.remove_suffix(text.size() - (text.find_last_not_of(BLANKS) + 1));
  if (text.starts_with('+')) {
    text.remove_prefix(1);
  }
  return ParseNumber<int32_t>(text);
}

}  // namespace

HttpFields FeedbackFormMessage::Serialize(std::string logs) const {
  HttpFields form = {{"theme", std::to_string(Theme)},
                     {"client_platform", std::to_string(ClientPlatform)},
                     {"ptype", std::to_string(Provider)},
                     {"zip", std::move(logs)},
                     {"l", Language},
                     {"client_version", ClientVersion}};
  for (const auto& [name, value] : {std::pair("server", &Server),
                                    {"uid", &Uid},
                                    {"email", &Email},
                                    {"user_name", &UserName},
                                    {"description", &Message}}) {
    if (!value->empty()) {
      form.emplace_back(name, *value);
    }
  }
  return form;
}

Ref<FeedbackFormService::Token> FeedbackFormService::SubmitForm(const FeedbackFormMessage& message) {
  const auto token = Make<Token>();
  token->Run();
  Routine::Start(Submit(token, message));
  return token;
}

Task<> FeedbackFormService::Submit(Ref<Token> token, FeedbackFormMessage message) {
  const Ref<FeedbackFormService> alive(this);
  std::string logs;
  try {
    // Reading and packing them takes longer than a frame.
    auto packing = Workers::Get().Run(PackLogs);
    logs = co_await packing;
  } catch (const std::exception& fault) {
    Debug::LogError("FeedbackForm_CreateRequest_Error: {0}", fault.what());
    token->Fail();
    co_return;
  }
  if (token->IsPending()) {
    SendForm(token, message.Serialize(std::move(logs)), RESENDS);
  }
}

void FeedbackFormService::SendForm(const Ref<Token>& token, const HttpFields& form, int resends) {
  const auto request = CreatePost(Uri());
  request->message.form = form;
  request->message.isMultipart =
      std::ranges::any_of(form, [](const auto& field) { return field.second.size() > MAX_URL_ENCODED; });
  request->DoneEvent += {this, &FeedbackFormService::HandleDone, token, resends};
  Send(request);
}

void FeedbackFormService::HandleDone(HttpRequest& request, const Ref<Token>& token, int resends) {
  if (!token->IsPending()) {
    return;
  }
  const HttpAnswer& answer = request.Answer();
  const bool isTimedOut =
      answer.state == HttpState::TIMED_OUT || answer.state == HttpState::CONNECTION_TIMED_OUT;
  if (isTimedOut && resends > 0) {
    Debug::LogWarning("FeedbackFormService.SubmitForm ConnectionTimedOut or TimedOut expired");
    SendForm(token, request.message.form, resends - 1);
    return;
  }
  constexpr int32_t NOT_MODIFIED = 304;
  if (answer.IsSuccess() || answer.status == NOT_MODIFIED) {
    if (const auto code = ReadCode(answer.body)) {
      token->Complete(*code);
      return;
    }
    Debug::LogError("FeedbackFormService.SubmitForm Parse_Response_Error Response: {0}", answer.body);
  } else if (answer.state == HttpState::FINISHED) {
    Debug::LogError("{0}.SubmitForm Failed StatusCode: {1} Message: {2} Uri: {3}", "FeedbackFormService",
                    answer.status, answer.statusText, request.message.url);
  } else {
    Debug::LogError("{0}.SubmitForm Unexpected Error. Exception: {1}", "FeedbackFormService", answer.error);
  }
  token->Fail(answer);
}
