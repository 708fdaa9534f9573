#pragma once
// What the mall asks and is told. Prices are in fen.
#include <string>
#include <vector>

#include "engine/base/format.h"
#include "engine/base/json.h"

namespace home::mall {

inline std::string yuan(int fen) { return toText(float(fen) / 100); }  // 1990 is 19.9

namespace MallShopConfig {
constexpr int minutesToPay = 15;
enum OrderStatus { unpaid = 0, expired = 1, paid = 2 };

struct MemberProductListPlugin {
    int type = 2;  // physical goods
    int channel = 1;
    RECORD(type, channel)
};
struct ProductCounterpartPayPlugin {
    std::string productId;
    RECORD(productId)
};
struct UnificationCreateOrderPlugin {
    std::string productId;
    std::string userAddressId;  // stays empty: the server has the address
    std::string payConfigId;
    int effectiveTime = minutesToPay;
    RECORD(productId, userAddressId, payConfigId, effectiveTime)
};
struct GetOrderStatusPlugin {
    std::string orderId;
    RECORD(orderId)
};
struct OrderPagePlugin {
    std::string productType;
    int pageSize = 1;  // the server takes it for the number of the page
    int limit = 100;
    RECORD(productType, pageSize, limit)
};

struct MemberProductListResult {
    std::string id, createBy, createTime, updateBy, updateTime, sysOrgCode;
    int type = 0;
    std::string name;
    int price = 0;
    std::string image;
    int sort = 0;
    std::string thumbnailImage, payConfigIdList;
    bool isUserVisible = false;
    std::string detailImage, appImage, appThumbnailImage, appIntroduction;
    int channel = 0, limitBuyTimes = 0, applicableUserType = 0, updwhetherShowatedAt = 0;
    RECORD(id, createBy, createTime, updateBy, updateTime, sysOrgCode, type, name, price, image, sort,
           thumbnailImage, payConfigIdList, isUserVisible, detailImage, appImage, appThumbnailImage,
           appIntroduction, channel, limitBuyTimes, applicableUserType, updwhetherShowatedAt)
};

// A way to pay. Its name decides what the app does with an order.
struct ProductCounterpartPayResult {
    std::string mchId, appId, name, icon, id, type;
    RECORD(mchId, appId, name, icon, id, type)
};

struct PayResult {
    std::string qrCode;  // a picture
    std::string backgroundImage, deadline, package, appid;
    std::string sign, partnerid, prepayid, noncestr, timestamp;  // for the WeChat app
    RECORD(qrCode, backgroundImage, deadline, package, appid, sign, partnerid, prepayid, noncestr, timestamp)
};
struct UnificationCreateOrderResult {
    ObjectOrText<PayResult> payResult;
    std::string orderId;
    RECORD(payResult, orderId)
};
struct AlieUnificationCreateOrderResult {
    std::string payResult;  // the order as the Alipay app takes it
    std::string orderId;
};

struct GetOrderStatusResult {
    int status = unpaid;
    std::string orderId;
    RECORD(status, orderId)
};

struct OrderPage {
    std::string id, createBy, createTime, updateBy, updateTime, sysOrgCode, uid;
    int originType = 0, payType = 0, status = unpaid, type = 0;
    std::string productId;
    int productType = 0, originalPrice = 0;
    std::string payTypeName, discountAmount;
    int price = 0;
    std::string orderName, orderImg;
    int count = 0;
    std::string ip, buyTime;
    bool whetherRefund = false;
    std::string qrCode, adminId;
    bool appWhetherShow = false;
    std::string shippingOrderNumber, provinceCityDistrict, detailedAddress, receivingPhone, receivingName,
        cancelDate;
    RECORD(id, createBy, createTime, updateBy, updateTime, sysOrgCode, uid, originType, payType, status, type,
           productId, productType, originalPrice, payTypeName, discountAmount, price, orderName, orderImg,
           count, ip, buyTime, whetherRefund, qrCode, adminId, appWhetherShow, shippingOrderNumber,
           provinceCityDistrict, detailedAddress, receivingPhone, receivingName, cancelDate)
};
struct OrderPageResult {
    int total = 0, totalPages = 0;
    std::vector<OrderPage> list;
    RECORD(total, totalPages, list)
};
}  // namespace MallShopConfig

}  // namespace home::mall
