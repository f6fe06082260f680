/*
 * Copies a template row into a protocol record, column by column. Text cells are passed on as they
 * stand, while number cells go through Row::integer, so an empty or non-numeric one becomes 0; a
 * column that the table lacks throws.
 */
#include "common/Data/PayOffers.h"

namespace salient {

PaySnap payOffer(const Row& row) {
    return {.ptID = row.text("ptID"),
            .shopID = row.integer("shopID"),
            .img = row.text("img"),
            .priceImg = row.text("priceImg"),
            .money = row.text("money"),
            .gold = row.integer("gold"),
            .description = row.text("description"),
            .doubleDesc = row.text("doubleDesc"),
            .extraDesc = row.text("extraDesc"),
            .firstDouble = row.integer("firstDouble"),
            .extraGold = row.integer("extraGold"),
            .isShow = row.integer("isShow"),
            .preCondition = row.integer("preCondition"),
            .show = row.integer("show"),
            .isRecommend = row.integer("isRecommend")};
}

}  // namespace salient
