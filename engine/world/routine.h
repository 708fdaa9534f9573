#pragma once
// Sequences that take more than one frame.
//
//     Routine StarTapGame::countDown() {
//         for (int n = 3; n > 0; n--) {
//             label->text = toText(n);
//             co_await seconds(1);
//         }
//         begin();
//     }
//
// A Routine is a member function of a component. It runs to its first wait inside the call and ends when the
// component's object is hidden, or the component is destroyed. With `On` as its first parameter it ends with
// the showing of another object instead, and still with its component. A routine that is stopped while it
// waits for another routine or a tween ends that one too.
//
// A Task has no owner: it runs to its end, even when the routine that awaits it is gone. So it takes its
// parameters by value and tests its Refs after each wait, one to `this` too; or it is awaited as tied().
#include <coroutine>
#include <functional>
#include <memory>
#include <optional>

#include "engine/world/component.h"

// What a routine or task waits for, with co_await.
struct Wait {
    enum class Kind : unsigned char { frames, seconds, realSeconds, step, frameEnd, condition } kind;
    double amount = 0;
    std::function<bool()> condition{};
};
inline Wait nextFrame() { return {Wait::Kind::frames, 1}; }
inline Wait frames(int count) { return {Wait::Kind::frames, double(count)}; }
inline Wait seconds(double time) { return {Wait::Kind::seconds, time}; }  // of game time, one frame at least
inline Wait realSeconds(double time) { return {Wait::Kind::realSeconds, time}; }  // whatever the time scale
inline Wait nextStep() { return {Wait::Kind::step}; }                             // of physics
inline Wait frameEnd() { return {Wait::Kind::frameEnd}; }                         // after drawing
inline Wait until(std::function<bool()> condition) {
    return {Wait::Kind::condition, 0, std::move(condition)};
}

struct On {
    Object& object;
};

// The shared state of one coroutine, for its handles and the scheduler.
struct Strand : std::enable_shared_from_this<Strand> {
    // Its place in the list of an object or component.
    struct Link {
        Strand** toMe = nullptr;
        Strand* next = nullptr;
    };
    std::coroutine_handle<> code;  // none once it is over
    Ref<Component> owner;          // none for tasks
    Ref<Component> caller;         // who acted before it began to execute
    Link onHost, onOwner;          // it ends with the showing of the one and the life of the other
    bool refused = false, executing = false, stopped = false;
    bool isTask = false, tied = false;
    std::vector<std::shared_ptr<Strand>> waiters;  // go on when this one is over

    Wait wait{Wait::Kind::frames};
    double due = 0;
    int64_t since = 0;  // the frame in which the wait began

    ~Strand();
    void stop();
    bool over() const { return !code; }
    bool running() const { return code && !stopped; }
};

struct PromiseBase {
    struct Refused {};
    struct Start {
        const Strand& strand;
        bool await_ready() const { return true; }
        void await_suspend(std::coroutine_handle<>) const {}
        void await_resume() const {
            if (strand.refused) throw Refused();
        }
    };
    struct Pause {
        std::shared_ptr<Strand>& strand;
        Wait wait;
        bool await_ready() const { return false; }
        void await_suspend(std::coroutine_handle<>) { begin(strand, std::move(wait)); }
        void await_resume() const {}
        static void begin(const std::shared_ptr<Strand>& strand, Wait wait);
    };

    std::shared_ptr<Strand> strand;

    PromiseBase();
    Start initial_suspend() const { return {*strand}; }
    std::suspend_never final_suspend() noexcept;  // the coroutine's memory goes at once
    Pause await_transform(Wait wait) { return {strand, std::move(wait)}; }
    template <class Awaited>
        requires requires(const Awaited& awaited, std::shared_ptr<Strand> strand) { awaited.endFor(strand); }
    auto await_transform(const Awaited& awaited) {
        return awaited.endFor(strand);
    }
    void unhandled_exception();

protected:
    void start(std::coroutine_handle<> code, Component* owner, Object* host);
};

// The wait for another coroutine's end.
class EndOf {
public:
    EndOf(std::shared_ptr<Strand> waiting, std::shared_ptr<Strand> other)
        : waiting(std::move(waiting)), other(std::move(other)) {}
    EndOf(const EndOf&) = delete;
    ~EndOf();
    bool await_ready() const;
    void await_suspend(std::coroutine_handle<>) const;
    void await_resume() const {}

private:
    std::shared_ptr<Strand> waiting, other;
};

class Routine {
public:
    struct promise_type : PromiseBase {
        template <class... Parameters>
        promise_type(Component& self, const On& on, const Parameters&...) {
            start(std::coroutine_handle<promise_type>::from_promise(*this), &self, &on.object);
        }
        template <class... Parameters>
        promise_type(Component& self, const Parameters&...) {
            start(std::coroutine_handle<promise_type>::from_promise(*this), &self, &self.object());
        }
        Routine get_return_object() const { return Routine(strand); }
        void return_void() const {}
    };

    Routine() = default;
    void stop() const {
        if (strand) strand->stop();
    }
    bool running() const { return strand && strand->running(); }
    EndOf endFor(std::shared_ptr<Strand> waiting) const { return {std::move(waiting), strand}; }

private:
    explicit Routine(std::shared_ptr<Strand> strand) : strand(std::move(strand)) {}
    std::shared_ptr<Strand> strand;
};

template <class Result>
struct TaskPromise : PromiseBase {
    std::shared_ptr<std::optional<Result>> result = std::make_shared<std::optional<Result>>();
    void return_value(Result value) { result->emplace(std::move(value)); }
};
template <>
struct TaskPromise<void> : PromiseBase {
    std::shared_ptr<std::optional<bool>> result = std::make_shared<std::optional<bool>>();
    void return_void() { result->emplace(true); }
};

template <class Result = void>
class Task {
    using Held = decltype(TaskPromise<Result>::result);

public:
    struct promise_type : TaskPromise<Result> {
        promise_type() {
            this->start(std::coroutine_handle<promise_type>::from_promise(*this), nullptr, nullptr);
        }
        Task get_return_object() const { return Task(this->strand, this->result); }
    };

    Task() = default;
    // It ends with the routine that awaits it: for work that is only done for that routine, or uses what it
    // holds.
    Task tied() const {
        if (strand) strand->tied = true;
        return *this;
    }
    void stop() const {  // also the task that it waits for
        if (strand) strand->stop();
    }
    bool running() const { return strand && strand->running(); }
    // After its end. Throws when the task failed or was stopped.
    const auto& result() const { return held->value(); }

    struct End : EndOf {
        Held held;
        Result await_resume() {
            EndOf::await_resume();
            if constexpr (std::is_void_v<Result>) held->value();
            else return std::move(held->value());
        }
    };
    End endFor(std::shared_ptr<Strand> waiting) const { return {{std::move(waiting), strand}, held}; }

private:
    Task(std::shared_ptr<Strand> strand, Held held) : strand(std::move(strand)), held(std::move(held)) {}
    std::shared_ptr<Strand> strand;
    Held held;
};
