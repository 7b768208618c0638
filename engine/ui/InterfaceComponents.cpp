/*
 * Adds the interface's rectangles, canvases, layouts, graphics and widgets to the component
 * registry in four calls, one for each group of related classes.
 */
#include "engine/ui/InterfaceComponents.h"

#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/HoleMask.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Line.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/RigGraphic.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"

namespace engine {

void AddInterfaceComponents() {
    ComponentTypes::Add<RectTransform, Canvas, SortingCanvas, CanvasGroup, Mask>();
    // Layout and LineLayout are missing here because one is abstract and the other has a protected
    // constructor.
    ComponentTypes::Add<RowLayout, ColumnLayout, GridLayout>();
    ComponentTypes::Add<Text, Image, RawImage, Line, HoleMask, Label, RigGraphic>();
    ComponentTypes::Add<Button, Toggle, ToggleGroup, Slider, InputField, ScrollView, Dropdown>();
}

} // namespace engine
