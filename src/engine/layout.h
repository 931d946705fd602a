#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/template.h"

namespace engine {

// A mistake in a layout, an animation or the theme, with its place:
// "assets/screens/Modals/CommonModal.xml:12: ...".
class LayoutError : public std::runtime_error {
 public:
  LayoutError(const std::string& file, int line, const std::string& what)
      : std::runtime_error(file + ":" + std::to_string(line) + ": " + what) {}
};

// Layout files: one element is one object.
//
//   <CommonModal size="620 420" style="panel">
//     <Label id="heading" style="title" text="SETTINGS" top="28"/>
//     <Image name="cog" sprite="ui/settings" top="24" left="24">
//       <add:Spinner speed="90"/>
//     </Image>
//     <Button id="greenBtn" style="green" text="OK" tap="OnTab(2)" bottom="32"/>
//     <Template id="row" src="Rows/FriendRow"/>
//     <Include src="Common/CloseButton" tap="OnClose" top="12" right="12"/>
//   </CommonModal>
//
// Elements: Box (a plain object), Image, Label, Button, Toggle, Slider, InputField, ScrollView,
// PageScroller, Row, Column, Grid, SafeArea, Mask, Group, TouchArea, and every class given to
// Components<>. A class derived from a widget takes the widget's attributes too.
//
// Identity: id fills the field of that name in the nearest component, on the same object or above;
//   several ids are separated by spaces. name (else the first id, else the element), tag,
//   active="false".
// Place: size, width, height; left, right, top, bottom are distances from that edge, and two
//   opposite ones stretch; inset="left top right bottom" or one for all; fill="true"; x and y
//   shift; anchor="x y" or "minX minY maxX maxY", pivot, scale, rotation. fit="true|width|height"
//   follows the content. Where nothing gives a size, pictures and groups take their own, labels one
//   line of the full width, and all else fills its parent.
// Text: text="TAG" goes through Label::SetTag.
// Look: style names a text style for labels, and for all else a look of assets/theme.xml.
// Settings: those of the element's own class, which go before a tag or place of the same name.
// Operations: tap, change, submit, done and the Calls of a class call the nearest component above
//   that has the operation; without an argument, all but tap hand over the new value.
namespace layout {

// Reads a file once and keeps it. Throws LayoutError.
Template Load(const std::string& file);
// Reads a layout that is not a file of its own. Throws LayoutError.
Template Parse(std::string_view xml, const std::string& file);
// Reads it anew, and wants its pictures, sounds and animations to exist and fit as well. Throws
// LayoutError.
void Check(const std::string& file);
// From now on, Load and Parse want all that Check wants: for tools that show mistakes.
void CheckAlways();

}  // namespace layout

}  // namespace engine
