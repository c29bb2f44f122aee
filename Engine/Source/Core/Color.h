/*
 * Holds colours in two forms: `FColor` with a byte for each channel, and `FLinearColor` with
 * floats to calculate in. The path between them matters: the converting constructor applies the
 * sRGB curve, so byte 128 becomes about 0.216, while `ReinterpretAsLinear` only divides and gives
 * about 0.502. `ToFColor` goes back either way, and its flag has to match the path taken before.
 */
#pragma once

#include "Core/Math.h"
#include "Core/String.h"

/* Needed because `FColor` names it as a return type before it is defined. */
struct FLinearColor;

/** Eight bits a channel, as pictures store them. */
struct FColor
{
	/* Blue comes first in memory, though the constructor takes red first. Code that copies raw
	   bytes depends on this order. */
	uint8 B = 0;
	uint8 G = 0;
	uint8 R = 0;
	uint8 A = 0;

	/* Only declared here, because a type can't hold a constant of itself until it is complete; the
	   definitions follow the struct. */
	static const FColor White;
	static const FColor Black;
	static const FColor Transparent;
	static const FColor Red;
	static const FColor Green;
	static const FColor Blue;
	static const FColor Yellow;
	static const FColor Cyan;
	static const FColor Magenta;
	static const FColor Orange;

	constexpr FColor() = default;
	/* Opaque unless told otherwise, whereas the default constructor gives transparent black. */
	constexpr FColor(uint8 InR, uint8 InG, uint8 InB, uint8 InA = 255) : B(InB), G(InG), R(InR), A(InA) {}
	/* Alpha sits in the highest byte: 0xFF0000FF is opaque blue. It is explicit, so that a plain
	   number doesn't turn into a colour unnoticed. */
	constexpr explicit FColor(uint32 Argb) : B(Argb & 255), G((Argb >> 8) & 255), R((Argb >> 16) & 255), A(Argb >> 24) {}

	constexpr bool operator==(const FColor&) const = default;
	/* The inverse of the constructor above. It shifts the channels, so the result doesn't depend
	   on the machine's byte order. */
	constexpr uint32 ToPackedARGB() const { return uint32(A) << 24 | uint32(R) << 16 | uint32(G) << 8 | B; }
	/** "RRGGBBAA". */
	FString ToHex() const { return FString::Printf(TEXT("%02X%02X%02X%02X"), R, G, B, A); }
	/** Reads "RGB", "RRGGBB" and "RRGGBBAA", with or without "#". Anything else is transparent black. */
	static FColor FromHex(const FString& Text);
	/** Plain division by 255, without the sRGB table. */
	FLinearColor ReinterpretAsLinear() const;
};
inline const FColor FColor::White{255, 255, 255};
inline const FColor FColor::Black{0, 0, 0};
inline const FColor FColor::Transparent{0, 0, 0, 0};
inline const FColor FColor::Red{255, 0, 0};
inline const FColor FColor::Green{0, 255, 0};
inline const FColor FColor::Blue{0, 0, 255};
inline const FColor FColor::Yellow{255, 255, 0};
inline const FColor FColor::Cyan{0, 255, 255};
inline const FColor FColor::Magenta{255, 0, 255};
inline const FColor FColor::Orange{243, 156, 18};

struct FLinearColor
{
	/* Not limited to 0 to 1; values outside are clamped only on the way to bytes. */
	float R = 0.0f;
	float G = 0.0f;
	float B = 0.0f;
	float A = 0.0f;

	static const FLinearColor White;
	static const FLinearColor Black;
	static const FLinearColor Transparent;
	static const FLinearColor Gray;
	static const FLinearColor Red;
	static const FLinearColor Green;
	static const FLinearColor Blue;
	static const FLinearColor Yellow;

	constexpr FLinearColor() = default;
	/* The argument only selects this constructor; all channels are zero, alpha included. */
	constexpr FLinearColor(EForceInit) {}
	constexpr FLinearColor(float InR, float InG, float InB, float InA = 1.0f) : R(InR), G(InG), B(InB), A(InA) {}
	/** By the sRGB table. */
	FLinearColor(const FColor& Color);

	/* Alpha takes part in the arithmetic like any channel, so the sum of two opaque colours has an
	   alpha of 2. */
	constexpr FLinearColor operator+(const FLinearColor& C) const { return {R + C.R, G + C.G, B + C.B, A + C.A}; }
	constexpr FLinearColor operator-(const FLinearColor& C) const { return {R - C.R, G - C.G, B - C.B, A - C.A}; }
	constexpr FLinearColor operator*(const FLinearColor& C) const { return {R * C.R, G * C.G, B * C.B, A * C.A}; }
	constexpr FLinearColor operator*(float Scale) const { return {R * Scale, G * Scale, B * Scale, A * Scale}; }
	/* Compares exactly; `Equals` is the one that allows for rounding, with the tolerance applied
	   to each channel. */
	constexpr bool operator==(const FLinearColor&) const = default;
	bool Equals(const FLinearColor& C, float Tolerance = KINDA_SMALL_NUMBER) const;

	constexpr FLinearColor CopyWithNewOpacity(float Opacity) const { return {R, G, B, Opacity}; }
	/** To bytes, by the sRGB curve or by plain multiplication. */
	FColor ToFColor(bool bSrgb) const;
	/* Without the curve, so it undoes `ReinterpretAsLinear`, not the converting constructor. */
	FColor Quantize() const { return ToFColor(false); }
	/** Hue in degrees, saturation and value in R, G and B, and back. */
	FLinearColor LinearRGBToHSV() const;
	/* Expects hue in R, saturation in G and value in B, as `LinearRGBToHSV` returns them. */
	FLinearColor HSVToLinearRGB() const;
	static FLinearColor LerpUsingHSV(const FLinearColor& From, const FLinearColor& To, float Alpha);
	FString ToString() const { return FString::Printf(TEXT("(R=%f,G=%f,B=%f,A=%f)"), R, G, B, A); }
};
inline const FLinearColor FLinearColor::White{1.0f, 1.0f, 1.0f};
inline const FLinearColor FLinearColor::Black{0.0f, 0.0f, 0.0f};
inline const FLinearColor FLinearColor::Transparent{0.0f, 0.0f, 0.0f, 0.0f};
inline const FLinearColor FLinearColor::Gray{0.5f, 0.5f, 0.5f};
inline const FLinearColor FLinearColor::Red{1.0f, 0.0f, 0.0f};
inline const FLinearColor FLinearColor::Green{0.0f, 1.0f, 0.0f};
inline const FLinearColor FLinearColor::Blue{0.0f, 0.0f, 1.0f};
inline const FLinearColor FLinearColor::Yellow{1.0f, 1.0f, 0.0f};
