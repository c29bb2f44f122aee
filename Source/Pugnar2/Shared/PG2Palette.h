#pragma once

#include "Core/Color.h"

// The colours of the screens. Some are alike today and may be changed apart.

inline constexpr FLinearColor PaletteGreen{0.203f, 0.58f, 0.074f, 1.0f};
inline constexpr FLinearColor PaletteDarkGrey{0.113f, 0.113f, 0.113f, 1.0f};
inline constexpr FLinearColor PaletteMidGrey{0.4431f, 0.4431f, 0.4431f, 1.0f};
inline constexpr FLinearColor PaletteWhite{1.0f, 1.0f, 1.0f, 1.0f};
inline constexpr FLinearColor PaletteBlack{0.0f, 0.0f, 0.0f, 1.0f};
inline constexpr FLinearColor PaletteRed{0.719f, 0.005f, 0.001f, 1.0f};
inline constexpr FLinearColor PaletteGold{0.811f, 0.592f, 0.204f, 1.0f};
inline constexpr FLinearColor PaletteGrey24{0.2431f, 0.2431f, 0.2431f, 1.0f};
inline constexpr FLinearColor PaletteOrange{1.0f, 0.635f, 0.058f, 1.0f};
inline constexpr FLinearColor PaletteGrey15{0.15f, 0.15f, 0.15f, 1.0f};
inline constexpr FLinearColor PaletteGrey61{0.608f, 0.608f, 0.608f, 1.0f};
inline constexpr FLinearColor PaletteLightOrange{1.0f, 0.8f, 0.26f, 1.0f};
inline constexpr FLinearColor PaletteLime{0.537f, 0.823f, 0.078f, 1.0f};
inline constexpr FLinearColor PaletteTranslucentSlate{0.113f, 0.13f, 0.15f, 0.76f};
inline constexpr FLinearColor PalettePaleGold{0.9843f, 0.8902f, 0.4118f, 1.0f};
inline constexpr FLinearColor PaletteDarkGreen{0.11f, 0.458f, 0.023f, 1.0f};
inline constexpr FLinearColor PaletteGrey2{0.025f, 0.025f, 0.025f, 1.0f};
inline constexpr FLinearColor PaletteDarkGrey2{0.113f, 0.113f, 0.113f, 1.0f};
inline constexpr FLinearColor PaletteOchre{0.8431f, 0.6666f, 0.2745f, 1.0f};
inline constexpr FLinearColor PaletteSlate{0.312f, 0.325f, 0.333f, 1.0f};
inline constexpr FLinearColor PaletteOliveGreen{0.207f, 0.36f, 0.152f, 1.0f};
inline constexpr FLinearColor PaletteGrey4{0.045f, 0.045f, 0.045f, 1.0f};
inline constexpr FLinearColor PaletteBrown{0.7f, 0.4f, 0.06f, 1.0f};
inline constexpr FLinearColor PaletteGrey70{0.7f, 0.7f, 0.7f, 1.0f};
inline constexpr FLinearColor PaletteRed2{0.719f, 0.005f, 0.001f, 1.0f};
inline constexpr FLinearColor PaletteBlue{0.02f, 0.2f, 1.0f, 1.0f};
inline constexpr FLinearColor PaletteGrey87{0.87f, 0.87f, 0.87f, 1.0f};

inline constexpr FLinearColor WidgetColor01{0.0078f, 0.4392f, 0.5686f, 1.0f};
inline constexpr FLinearColor WidgetColor02{0.1059f, 0.1882f, 0.3098f, 1.0f};
inline constexpr FLinearColor WidgetColor03{0.2784f, 0.3921f, 0.1294f, 1.0f};
inline constexpr FLinearColor WidgetColor04{0.1059f, 0.1882f, 0.3098f, 1.0f};
inline constexpr FLinearColor WidgetColor05{0.5059f, 0.2901f, 0.0274f, 1.0f};
inline constexpr FLinearColor WidgetColor06{0.5f, 0.14f, 0.31f, 1.0f};
inline constexpr FLinearColor WidgetColor07{0.1372f, 0.4039f, 0.3451f, 1.0f};
inline constexpr FLinearColor WidgetColor08{0.2862f, 0.2274f, 0.3019f, 1.0f};
inline constexpr FLinearColor WidgetColor09{0.3568f, 0.1412f, 0.1215f, 1.0f};
