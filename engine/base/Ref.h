#pragma once

#include <cstddef>
#include <unordered_map>
#include <utility>

// A Ref points at something that may go away: an object of a scene, one of its components.
// It owns nothing, and reads as none from the moment its target is deleted.
//
// How it works: a tracked thing and all Refs to it share one small life token. The token is made
// by the first Ref, holds whether the thing still lives, and goes with the last Ref.

namespace engine {

class Tracked {
public:
    Tracked() = default;
    Tracked(const Tracked&) {}
    Tracked& operator=(const Tracked&) { return *this; }
    virtual ~Tracked() { EndLife(); }

    /// True from the call that destroys the thing on, while its data can still be read.
    virtual bool Destroyed() const { return false; }

protected:
    /// From here on every Ref to this thing reads as none.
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

/// After an object tree was copied: which copy stands for which original.
class Remapping {
public:
    void Add(const Tracked& original, Tracked& copy) {
        // What has no token has no Ref either that could be turned.
        if (original.token_) copies_[&original] = &copy;
    }

    /// None for a thing outside the copied tree.
    Tracked* CopyOf(const Tracked* original) const {
        const auto found = copies_.find(original);
        return found == copies_.end() ? nullptr : found->second;
    }

private:
    std::unordered_map<const Tracked*, Tracked*> copies_;
};

} // namespace engine
