/*
 * Lets a moderator pick a ban reason for one player and sends the ban. Opening the window turns
 * each row of the ban dictionary into an article for the list. A click on a row marks its article
 * and fills the description from it, and confirming hands the ban id of that article to the
 * controller and closes the window.
 */
#include "clans/chat/ChatBanWindow.h"

#include "clans/chat/ChatTexts.h"
#include "data/rows/DicEventsExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/text/EscapeMarkup.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/TimeUtils.h"
#include "protocol/Dic.pb.h"

COMPONENT(chat::ChatBanItemRenderer);
COMPONENT(chat::ChatBanListAdapter);
COMPONENT(chat::ChatBanWindow);

namespace chat {

void ChatBanItemRenderer::ApplyArgs() { _titleTextFaild->SetText(ChatBanDicExt::GetTitle(*Data()->BanDic)); }

void ChatBanItemRenderer::Select(bool isSelected) {
  SelectableListElement::Select(isSelected);
  GetRect().SetLook(isSelected ? *_selectedLook : *_defaultLook);
}

void ChatBanWindow::OnShow(ChatBanWindowArgs& args) {
  WindowWhitCloseButton::OnShow(args);
  _confirmButton->ClickedEvent += {this, &ChatBanWindow::HandleConfirmed};
  _list->onClick += {this, &ChatBanWindow::HandleSelected};
  _face->SetUserData(args.User);
  _level->SetText(std::to_string(args.User->Level()));
  _descriptionContainer->SetActive(false);
  const Dicts dicts = args.Controller->Model()->DictProvider()->D();
  std::vector<Ref<ChatBanArticleData>> articles;
  for (const auto& row : dicts->chat_bans()) {
    articles.push_back(Make<ChatBanArticleData>(PartOf(dicts, row)));
  }
  _list->SetItems(articles);
}

void ChatBanWindow::HandleSelected(Ref<ChatBanArticleData> article) {
  _selected = article;
  // Every article is set, not just the clicked one, so the mark of an earlier choice goes away.
  for (const auto& each : _list->Data()) {
    each->SetSelected(each == article);
  }
  _descriptionContainer->SetActive(true);
  // The dictionary holds milliseconds, while Format is given seconds: 3600000 becomes 3600.
  const std::string duration = TimeUtils::Format(TimeUtils::MsToSec(article->BanDic->duration()));
  // The nick is escaped before it goes between the bold tags, so markup characters in it can't
  // change the text around it.
  _description->SetText(FillText(GameLocalization::GetValue("CHAT/BAN_WINDOW_DESCRIPTION"),
                                 {{"nick", "<b>" + EscapeMarkup(WindowArgs()->User->Nick()) + "</b>"},
                                  {"article_title", ChatBanDicExt::GetTitle(*article->BanDic)},
                                  {"duration", "<color=#ffdf94><b>" + duration + "</b></color>"}}));
}

void ChatBanWindow::HandleConfirmed() {
  WindowArgs()->Controller->BanUser(WindowArgs()->User->UserId(), _selected->BanDic->ban_id());
  Close(WindowCloseReason::button);
}

}  // namespace chat
