/*
 * Holds the amount of each currency, shows it in texts and saves it. Spending and giving first
 * check that the id is known and then go through change, which limits the amount, refreshes the
 * text and tells the listeners. Loading takes its ids from currencyInfos, so infoOf finds the
 * settings of a currency that was loaded.
 */
#include "games/block_templates/block_kit/currency.h"

#include <climits>

#include "engine/base/text.h"
#include "games/block_templates/block_kit/edition.h"
#include "games/block_templates/block_kit/popups.h"
#include "games/kit/purse.h"

namespace block_templates {
namespace {
// Callers add in 64 bits first, so INT_MAX + 1 ends at INT_MAX and does not wrap round.
int limited(int64_t amount) { return int(std::clamp<int64_t>(amount, INT_MIN, INT_MAX)); }
}  // namespace

void BlockPuzzleCurrencyManager::created() {
    BlockPuzzleSaveableManager::created();
    InitSave();
    // Goes over the amounts present by now, so InitSave has to come first.
    for (const auto& [id, amount] : currencyAmounts) UpdateCurrencyText(id);
}

auto BlockPuzzleCurrencyManager::infoOf(const std::string& currencyId) const -> const CurrencyInfo* {
    auto found = std::ranges::find(currencyInfos, currencyId, &CurrencyInfo::id);
    return found == currencyInfos.end() ? nullptr : &*found;
}

bool BlockPuzzleCurrencyManager::CheckCurrencyExists(const std::string& currencyId) const {
    if (currencyAmounts.find(currencyId)) return true;
    edition().unknownCurrency(currencyId);
    return false;
}

int BlockPuzzleCurrencyManager::GetAmount(const std::string& currencyId) const {
    return CheckCurrencyExists(currencyId) ? *currencyAmounts.find(currencyId) : 0;
}

bool BlockPuzzleCurrencyManager::TrySpend(const std::string& currencyId, int amount) {
    if (!CheckCurrencyExists(currencyId)) return false;
    const int held = GetAmount(currencyId);
    // The new total that the purse hands over is ignored. change subtracts the amount itself, so a
    // payment takes the same path as a gift.
    const Purse purse([&] { return held; }, [&](int) { change(currencyId, -amount, true); });
    if (purse.spend(amount)) return true;

    const Settings& settings = infoOf(currencyId)->settings;
    if (settings.showNotEnoughCurrencyPopup && BlockPuzzlePopupManager::Exists())
        BlockPuzzlePopupManager::Instance()->Show(settings.notEnoughCurrencyPopupId, settings);
    return false;
}

// Unlike spending and the text form below, this leaves the currency's text alone unless
// autoUpdateCurrencyText is set.
void BlockPuzzleCurrencyManager::Give(const std::string& currencyId, int amount) {
    if (CheckCurrencyExists(currencyId)) change(currencyId, amount, false);
}

void BlockPuzzleCurrencyManager::Give(const std::string& data) {
    const std::vector<std::string> parts = split(trimmed(data), ";");
    if (parts.size() != 2)
        return logError(
            "[CurrencyManager] Give(string data) : Data format incorrect: \"{0}\", should be \"id;amount\"",
            data);
    const std::optional<int> amount = parseInt(parts[1]);
    if (!amount)
        return logError(
            "[CurrencyManager] Give(string data) : Amount must be an integer, given data: \"{0}\"", data);
    if (CheckCurrencyExists(parts[0])) change(parts[0], *amount, true);
}

void BlockPuzzleCurrencyManager::change(const std::string& currencyId, int by, bool force) {
    int& amount = currencyAmounts[currencyId];
    amount = limited(int64_t(amount) + by);
    if (force || infoOf(currencyId)->settings.autoUpdateCurrencyText) UpdateCurrencyText(currencyId);
    // Comes last, so listeners that ask for the amount get the new one.
    OnCurrencyChanged(currencyId);
}

void BlockPuzzleCurrencyManager::UpdateCurrencyText(const std::string& currencyId, int specificAmount) {
    const CurrencyInfo* info = infoOf(currencyId);
    if (!info || !info->settings.currencyText) return;
    // A negative specificAmount stands for the amount held.
    info->settings.currencyText->text = toText(specificAmount < 0 ? GetAmount(currencyId) : specificAmount);
}

Json BlockPuzzleCurrencyManager::Save() const {
    // Starting from {} keeps amounts an object even when there are no currencies.
    Json amounts = Json::parse("{}"), saved;
    for (const auto& [id, amount] : currencyAmounts) amounts.set(id, amount);
    saved.set("amounts", amounts);
    return saved;
}

void BlockPuzzleCurrencyManager::LoadSaveData(bool exists, const Json& saveData) {
    for (const CurrencyInfo& info : currencyInfos) {
        const Json& saved = saveData["amounts"][info.id];
        if (!exists) currencyAmounts[info.id] = info.startingAmount;
        else if (!saved.isNull()) currencyAmounts[info.id] = limited(saved.asInt());
    }
}

void BlockPuzzleCurrencyText::started() {
    // Shows the amount once by hand, since the listener below runs only on later changes.
    UpdateAmountText();
    BlockPuzzleCurrencyManager::Instance()->OnCurrencyChanged.add(*this, [this](const std::string& id) {
        if (id == currencyId) UpdateAmountText();
    });
}

void BlockPuzzleCurrencyText::UpdateAmountText() {
    const int amount = BlockPuzzleCurrencyManager::Instance()->GetAmount(currencyId);
    // zeroString takes the place of 0 only when displayZeroString is set.
    get<Text>()->text = amount == 0 && displayZeroString ? zeroString : toText(amount);
}

}  // namespace block_templates
