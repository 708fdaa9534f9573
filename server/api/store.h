#pragma once
// The server's database. Features reach it through Account and Call only.
#include <cstdint>
#include <memory>
#include <string>
#include <variant>
#include <vector>

struct sqlite3;

namespace server {

class Store {
public:
    using Value = std::variant<std::int64_t, std::string>;
    struct Row {
        std::vector<std::string> columns;
        const std::string& text(int column) const { return columns.at(column); }
        std::int64_t number(int column) const;
    };

    explicit Store(const std::string& folder);  // none: in memory only

    // Values stand for the question marks. Throws what goes wrong.
    std::vector<Row> run(const char* sql, const std::vector<Value>& values = {});
    std::int64_t number(const char* sql, const std::vector<Value>& values = {});  // 0 for no row

    // All or nothing: what isn't committed is undone when this ends.
    class Transaction {
    public:
        explicit Transaction(Store& store);
        Transaction(const Transaction&) = delete;
        ~Transaction();
        void commit();

    private:
        Store& store_;
    };

private:
    [[noreturn]] void fail() const;
    std::unique_ptr<sqlite3, int (*)(sqlite3*)> database_;
};

}  // namespace server
