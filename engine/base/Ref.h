#pragma once

#include <cstddef>
#include <unordered_map>
#include <utility>

// A Ref is a weak pointer to a scene object or a component. It owns nothing, and is null from the moment its target is
// deleted.
//
// How it works: a Tracked and all Refs to it share one small token. The first Ref creates the token, which records
// whether the target is alive, and whichever of them goes last, the target or a Ref, frees it.

namespace engine {

class Tracked {
public:
    Tracked() = default;
    Tracked(const Tracked&) {}
    Tracked& operator=(const Tracked&) { return *this; }
    virtual ~Tracked() { EndLife(); }

    /// Returns true once Destroy has been called, while the data can still be read.
    virtual bool Destroyed() const { return false; }

protected:
    /// Makes every Ref to this target null.
    void EndLife() {
        if (!token_) return;
        token_->alive = false;
        Release(token_);
        token_ = nullptr;
    }

private:
    template <class T> friend class Ref;
    friend class Remapping;

    struct Token {
        int holders = 1;
        bool alive = true;
    };

    static void Release(Token* token) {
        if (token && --token->holders == 0) delete token;
    }

    mutable Token* token_ = nullptr;
};

template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : target_(target) {
        if (!target) return;
        const Tracked& tracked = *target;
        if (!tracked.token_) tracked.token_ = new Tracked::Token;
        token_ = tracked.token_;
        ++token_->holders;
    }
    Ref(const Ref& other) : target_(other.target_), token_(other.token_) {
        if (token_) ++token_->holders;
    }
    Ref(Ref&& other) noexcept
        : target_(std::exchange(other.target_, nullptr)), token_(std::exchange(other.token_, nullptr)) {}
    Ref& operator=(Ref other) noexcept {
        std::swap(target_, other.target_);
        std::swap(token_, other.token_);
        return *this;
    }
    ~Ref() { Tracked::Release(token_); }

    T* Get() const { return token_ && token_->alive ? target_ : nullptr; }
    operator T*() const { return Get(); }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }

private:
    T* target_ = nullptr;
    Tracked::Token* token_ = nullptr;
};

/// Maps each original to its copy after an object tree was copied.
class Remapping {
public:
    void Add(const Tracked& original, Tracked& copy) {
        // A target without a token has no Ref that would need redirecting.
        if (original.token_) copies_[&original] = &copy;
    }

    /// Returns null for a target outside the copied tree.
    Tracked* CopyOf(const Tracked* original) const {
        const auto found = copies_.find(original);
        return found == copies_.end() ? nullptr : found->second;
    }

private:
    std::unordered_map<const Tracked*, Tracked*> copies_;
};

} // namespace engine
