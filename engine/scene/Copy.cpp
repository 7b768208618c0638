#include "engine/scene/Copy.h"

// A tree is copied in two passes. The first copies each component by its field list, so references still point at the
// originals. The second redirects references within the tree to the copies.

namespace engine {

class TreeCopy {
public:
    std::unique_ptr<Object> Copy(const Object& source) {
        auto copy = std::make_unique<Object>(source.name);
        copies_.Add(source, *copy);
        copy->tag = source.tag;
        copy->layer = source.layer;
        copy->activeSelf_ = source.activeSelf_;
        copy->place_.SetLocalPosition(source.place_.LocalPosition());
        copy->place_.SetLocalRotation(source.place_.LocalRotation());
        copy->place_.SetLocalScale(source.place_.LocalScale());
        for (const auto& component : source.Components()) {
            Component& added = copy->AddComponent(*component->Type());
            added.SetEnabled(component->Enabled());
            CopyRecord(*component->Type()->record, RecordOf(added), RecordOf(*component));
            copies_.Add(*component, added);
        }
        for (const auto& child : source.Children())
            if (!child->Destroyed()) copy->Adopt(Copy(*child));
        return copy;
    }

    void RemapReferences(Object& copy) {
        for (const auto& component : copy.Components())
            RemapRecord(*component->Type()->record, RecordOf(*component), copies_);
        for (const auto& child : copy.Children()) RemapReferences(*child);
    }

private:
    static void* RecordOf(Component& component) { return component.Type()->toRecord(component); }

    Remapping copies_;
};

std::unique_ptr<Object> CopyTree(const Object& source) {
    TreeCopy copying;
    std::unique_ptr<Object> copy = copying.Copy(source);
    copying.RemapReferences(*copy);
    return copy;
}

} // namespace engine
