/*
 * Reads the transaction's id out of the server's answer and describes the transaction for logs,
 * which works before the answer too: the id is then printed as "".
 */
#include "session/ads/AdTransaction.h"

#include "engine/text/Format.h"
#include "protocol/ModServices.pb.h"

namespace ads {

AdTransaction::~AdTransaction() = default;

std::string AdTransaction::TransactionId() const {
  return Payload ? Payload->transaction_id() : std::string();
}

std::string AdTransaction::ToString() const {
  return Compose("[AdTransaction: AdSource: {0}, AdPlacement: {1}, Payload: {2}]",
                 {AdSource_Name(Source), AdPlacement_Name(ADPlacement), TransactionId()});
}

}  // namespace ads
