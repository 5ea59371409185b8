/*
 * Picks the window's title and text by whether the store has answered.
 */
#include "store/purchase/PurchaseCanceled.h"

DESCRIBE(PurchaseCanceled, title, text)

void PurchaseCanceled::Explain(bool isAnswered) {
  title->Key = isAnswered ? "notBought" : "noAnswer";
  text->Key = isAnswered ? "purchaseCanceled" : "purchaseUnanswered";
}
