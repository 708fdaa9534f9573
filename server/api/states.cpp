/*
 * Reads and writes the states of one owner as JSON rows, and guards the names they are filed
 * under.
 */
#include "server/api/states.h"

#include <mutex>
#include <stdexcept>

#include "server/api/store.h"

namespace server {

// Two features with a struct of the same name would overwrite each other's state.
void States::claimName(const char* name, const std::type_info& type) {
    // The table of names is shared by the whole process, hence the lock.
    static std::mutex mutex;
    static std::map<std::string, const std::type_info*> owners;
    std::lock_guard lock(mutex);
    if (owners.try_emplace(name, &type).first->second != &type)
        throw std::logic_error(std::string("two stored structs are called ") + name);
}

Json States::read(const std::string& name) const {
    auto rows = store_.run("SELECT json FROM states WHERE uid = ? AND name = ?", {owner_, name});
    // From an empty object a struct gets its defaults.
    return rows.empty() ? Json::object() : Json::parse(rows[0].text(0));
}

// Text that isn't valid UTF-8 is stored with replacement characters; by default dump would throw
// and the save would fail.
void States::save() {
    for (const auto& [name, state] : open_)
        if (Json now = state.write(state.value); now != state.before)
            store_.run("REPLACE INTO states VALUES (?, ?, ?)",
                       {owner_, name, now.dump(-1, ' ', false, Json::error_handler_t::replace)});
}

}  // namespace server
