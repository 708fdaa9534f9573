#pragma once
// Coins and stars by id, kept in a save file, and the text that shows one of them.
#include "engine/ui/text.h"
#include "games/block_templates/block_kit/saving.h"

namespace block_templates {

class BlockPuzzleCurrencyManager : public BlockPuzzleSaveableManager<BlockPuzzleCurrencyManager> {
public:
    static constexpr int startOrder = -700;  // amounts stand before anybody shows them

    struct Settings {
        bool showNotEnoughCurrencyPopup = false;
        std::string notEnoughCurrencyPopupId, popupTitleText, popupMessageText;
        bool autoUpdateCurrencyText = true;  // off: a gift shows only with UpdateCurrencyText()
        Ref<Text> currencyText;
        RECORD(showNotEnoughCurrencyPopup, notEnoughCurrencyPopupId, popupTitleText, popupMessageText,
               autoUpdateCurrencyText, currencyText)
    };
    struct CurrencyInfo {
        std::string id;
        int startingAmount = 0;
        Settings settings;
        RECORD(id, startingAmount, settings)
    };
    std::vector<CurrencyInfo> currencyInfos;
    Signal<const std::string&> OnCurrencyChanged;  // with the id

    bool CheckCurrencyExists(const std::string& currencyId) const;
    int GetAmount(const std::string& currencyId) const;
    bool TrySpend(const std::string& currencyId, int amount);
    void Give(const std::string& currencyId, int amount);
    void Give(const std::string& data);  // "coins;50"
    void UpdateCurrencyText(const std::string& currencyId, int specificAmount = -1);

    std::string SaveId() const override { return "currency_manager"; }
    Json Save() const override;
    void created() override;
    FIELDS(currencyInfos)

private:
    void LoadSaveData(bool exists, const Json& saveData) override;
    const CurrencyInfo* infoOf(const std::string& currencyId) const;
    void change(const std::string& currencyId, int by, bool force);

    OrderedMap<int> currencyAmounts;
};

// On a Text.
class BlockPuzzleCurrencyText : public Component {
public:
    std::string currencyId;
    bool displayZeroString = false;
    std::string zeroString;

    void UpdateAmountText();
    void started() override;
    FIELDS(currencyId, displayZeroString, zeroString)
};

}  // namespace block_templates
