#pragma once

#include "Canvas.h"

#include <string_view>

/// A drawing of one kind of thing. Name is the item's name in lower case, without its prefix.
using FMotif = void (*)(const FPen& Pen, FColour Tint, const std::string& Name);

/// True when the name holds one of the words, which stand between bars: "coin|money".
/// "^" binds a word to the name's start and "$" to its end.
bool HasWord(std::string_view Name, std::string_view Words);

/// What a picture of this name says, or else the name itself in capitals.
std::string GetWords(std::string Name);

/// Picks the drawing that the item's name asks for and paints it.
void PaintItem(const FPen& Pen, const std::string& ItemName);

// Pictures of their own, most as large as a screen.
FPicture PaintLoadingScreen();
FPicture PaintMenuBackground();
/// From the head to the thighs, to stand behind something.
FPicture PaintMenuBoxer();
/// A burst from its first spark to the last, in six rows of six pictures. White, to take any colour.
FPicture PaintFirework();

bool PaintFlag(const FPen& Pen, const std::string& Name);
/// The view of a stage of the career
bool IsTown(const std::string& Name);

namespace Motif
{
void Boxer(const FPen&, FColour, const std::string&);
void Portrait(const FPen&, FColour, const std::string&);
/// Somebody who has chosen no picture.
void Anybody(const FPen&, FColour, const std::string&);

void WorldMap(const FPen&, FColour, const std::string&);
void Continent(const FPen&, FColour, const std::string&);
void Globe(const FPen&, FColour, const std::string&);

// Surfaces
void Arena(const FPen&, FColour, const std::string&);
void Place(const FPen&, FColour, const std::string&);
void Town(const FPen&, FColour, const std::string&);
void Panel(const FPen&, FColour, const std::string&);
void Frame(const FPen&, FColour, const std::string&);
void Button(const FPen&, FColour, const std::string&);
void ButtonPiece(const FPen&, FColour, const std::string&);
void ArrowPiece(const FPen&, FColour, const std::string&);
void TopBar(const FPen&, FColour, const std::string&);
void HudLine(const FPen&, FColour, const std::string&);
void Slope(const FPen&, FColour, const std::string&);
void Separator(const FPen&, FColour, const std::string&);
void FrameCorner(const FPen&, FColour, const std::string&);
void Window(const FPen&, FColour, const std::string&);
void Brand(const FPen&, FColour, const std::string&);
void TaskList(const FPen&, FColour, const std::string&);
void Tray(const FPen&, FColour, const std::string&);
void Contract(const FPen&, FColour, const std::string&);
void Coupon(const FPen&, FColour, const std::string&);
void Keyboard(const FPen&, FColour, const std::string&);
void Strip(const FPen&, FColour, const std::string&);
void Blank(const FPen&, FColour, const std::string&);
void HalfTile(const FPen&, FColour, const std::string&);
void HalfDisc(const FPen&, FColour, const std::string&);
void Fill(const FPen&, FColour, const std::string&);
void Grass(const FPen&, FColour, const std::string&);
void Wood(const FPen&, FColour, const std::string&);
void Shadow(const FPen&, FColour, const std::string&);
void Fade(const FPen&, FColour, const std::string&);
void Vignette(const FPen&, FColour, const std::string&);
void HalfHalo(const FPen&, FColour, const std::string&);
void Halo(const FPen&, FColour, const std::string&);
void EdgeGlow(const FPen&, FColour, const std::string&);
void Rays(const FPen&, FColour, const std::string&);
void Beam(const FPen&, FColour, const std::string&);
void Ribbon(const FPen&, FColour, const std::string&);
void CornerRibbon(const FPen&, FColour, const std::string&);
void Label(const FPen&, FColour, const std::string&);
void Caption(const FPen&, FColour, const std::string&);
void GameLogo(const FPen&, FColour, const std::string&);
void Palette(const FPen&, FColour, const std::string&);

// Controls of the fight
void Stick(const FPen&, FColour, const std::string&);
void Ring(const FPen&, FColour, const std::string&);
void BlockFrame(const FPen&, FColour, const std::string&);
void ControlButton(const FPen&, FColour, const std::string&);
void LevelMark(const FPen&, FColour, const std::string&);
void BoostIcon(const FPen&, FColour, const std::string&);
void MoveTile(const FPen&, FColour, const std::string&);

// Things
void Coins(const FPen&, FColour, const std::string&);
void Gems(const FPen&, FColour, const std::string&);
void Heart(const FPen&, FColour, const std::string&);
void Bolt(const FPen&, FColour, const std::string&);
void Lungs(const FPen&, FColour, const std::string&);
void Target(const FPen&, FColour, const std::string&);
void Flame(const FPen&, FColour, const std::string&);
void Stars(const FPen&, FColour, const std::string&);
void Experience(const FPen&, FColour, const std::string&);
void Crown(const FPen&, FColour, const std::string&);
void Cup(const FPen&, FColour, const std::string&);
void Belt(const FPen&, FColour, const std::string&);
void Glove(const FPen&, FColour, const std::string&);
void Shoe(const FPen&, FColour, const std::string&);
void Shorts(const FPen&, FColour, const std::string&);
void Cloth(const FPen&, FColour, const std::string&);
void Kit(const FPen&, FColour, const std::string&);
void Card(const FPen&, FColour, const std::string&);
void Padlock(const FPen&, FColour, const std::string&);
void Check(const FPen&, FColour, const std::string&);
void Cross(const FPen&, FColour, const std::string&);
void Plus(const FPen&, FColour, const std::string&);
void Arrow(const FPen&, FColour, const std::string&);
void Triangle(const FPen&, FColour, const std::string&);
void Chevron(const FPen&, FColour, const std::string&);
void Clock(const FPen&, FColour, const std::string&);
void Camera(const FPen&, FColour, const std::string&);
void Gear(const FPen&, FColour, const std::string&);
void Podium(const FPen&, FColour, const std::string&);
void People(const FPen&, FColour, const std::string&);
void Speaker(const FPen&, FColour, const std::string&);
void Gamepad(const FPen&, FColour, const std::string&);
void HeavyBag(const FPen&, FColour, const std::string&);
void SpeedBall(const FPen&, FColour, const std::string&);
void Rope(const FPen&, FColour, const std::string&);
void Dumbbell(const FPen&, FColour, const std::string&);
void Shield(const FPen&, FColour, const std::string&);
void BoxingRing(const FPen&, FColour, const std::string&);
void Laurel(const FPen&, FColour, const std::string&);
void Dot(const FPen&, FColour, const std::string&);
void Dots(const FPen&, FColour, const std::string&);
void Knob(const FPen&, FColour, const std::string&);
void Alert(const FPen&, FColour, const std::string&);
void Film(const FPen&, FColour, const std::string&);
void Finger(const FPen&, FColour, const std::string&);
void ThumbUp(const FPen&, FColour, const std::string&);
void SideCan(const FPen&, FColour, const std::string&);
void Gift(const FPen&, FColour, const std::string&);
void Cart(const FPen&, FColour, const std::string&);
void House(const FPen&, FColour, const std::string&);
void Pause(const FPen&, FColour, const std::string&);
void Reload(const FPen&, FColour, const std::string&);
void Spinner(const FPen&, FColour, const std::string&);
void Eye(const FPen&, FColour, const std::string&);
void Face(const FPen&, FColour, const std::string&);
void Hair(const FPen&, FColour, const std::string&);
void Tattoo(const FPen&, FColour, const std::string&);
void Can(const FPen&, FColour, const std::string&);
void Snowflake(const FPen&, FColour, const std::string&);
void Pumpkin(const FPen&, FColour, const std::string&);
void Web(const FPen&, FColour, const std::string&);
void Bat(const FPen&, FColour, const std::string&);
void Rocket(const FPen&, FColour, const std::string&);
void Bulb(const FPen&, FColour, const std::string&);
void Lights(const FPen&, FColour, const std::string&);
void Branch(const FPen&, FColour, const std::string&);
void Chain(const FPen&, FColour, const std::string&);
void StageFrame(const FPen&, FColour, const std::string&);
void CareerSwitch(const FPen&, FColour, const std::string&);
void Medal(const FPen&, FColour, const std::string&);
}
