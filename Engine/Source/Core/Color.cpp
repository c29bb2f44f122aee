/*
 * Converts colours between bytes, linear floats, hex text and hue. The sRGB curve bends only red,
 * green and blue; alpha is merely scaled.
 */
#include "Core/Color.h"

namespace
{
float ToLinear(uint8 Byte)
{
	const float Value = Byte / 255.0f;
	return Value <= 0.04045f ? Value / 12.92f : std::pow((Value + 0.055f) / 1.055f, 2.4f);
}

float ToSrgb(float Value)
{
	return Value <= 0.0031308f ? Value * 12.92f : std::pow(Value, 1.0f / 2.4f) * 1.055f - 0.055f;
}

uint8 ToByte(float Value)
{
	// The factor just below 256 gives each byte an equal share: 0.5 becomes 127, 1.0 becomes 255,
	// and a byte divided by 255 returns as itself.
	return static_cast<uint8>(FMath::FloorToInt(FMath::Clamp(Value, 0.0f, 1.0f) * 255.999f));
}
}

FColor FColor::FromHex(const FString& Text)
{
	FString Digits = Text.StartsWith(TEXT("#")) ? Text.Mid(1) : Text;
	// "F80" becomes "FF8800", and the next step makes it opaque with "FF".
	if (Digits.Len() == 3)
		Digits =
			FString::Printf(TEXT("%c%c%c%c%c%c"), Digits[0], Digits[0], Digits[1], Digits[1], Digits[2], Digits[2]);
	if (Digits.Len() == 6)
		Digits += TEXT("FF");
	TCHAR* End = nullptr;
	const uint32 Rgba = static_cast<uint32>(FCString::Strtoui64(*Digits, &End, 16));
	if (Digits.Len() != 8 || *End != 0)
		return Transparent;
	return FColor(Rgba >> 24, (Rgba >> 16) & 255, (Rgba >> 8) & 255, Rgba & 255);
}

FLinearColor FColor::ReinterpretAsLinear() const
{
	return {R / 255.0f, G / 255.0f, B / 255.0f, A / 255.0f};
}

FLinearColor::FLinearColor(const FColor& Color)
	: R(ToLinear(Color.R)), G(ToLinear(Color.G)), B(ToLinear(Color.B)), A(Color.A / 255.0f)
{
}

bool FLinearColor::Equals(const FLinearColor& C, float Tolerance) const
{
	const FLinearColor Rest = *this - C;
	return FMath::Max(FMath::Max3(FMath::Abs(Rest.R), FMath::Abs(Rest.G), FMath::Abs(Rest.B)), FMath::Abs(Rest.A))
		<= Tolerance;
}

FColor FLinearColor::ToFColor(bool bSrgb) const
{
	return bSrgb ? FColor(ToByte(ToSrgb(R)), ToByte(ToSrgb(G)), ToByte(ToSrgb(B)), ToByte(A))
				 : FColor(ToByte(R), ToByte(G), ToByte(B), ToByte(A));
}

FLinearColor FLinearColor::LinearRGBToHSV() const
{
	const float High = FMath::Max3(R, G, B);
	const float Range = High - FMath::Min3(R, G, B);
	float Hue = 0.0f;
	// The highest channel picks the third of the circle. Adding 360 keeps reds with some blue
	// positive: (1, 0, 0.5) gives 330. Greys have no range and keep hue 0, without a division by
	// zero.
	if (Range > 0.0f)
		Hue = High == R ? std::fmod((G - B) / Range * 60.0f + 360.0f, 360.0f)
			: High == G ? (B - R) / Range * 60.0f + 120.0f
						: (R - G) / Range * 60.0f + 240.0f;
	return {Hue, High > 0.0f ? Range / High : 0.0f, High, A};
}

FLinearColor FLinearColor::HSVToLinearRGB() const
{
	// Wraps any angle, even a negative one: -30 becomes 330, which is sector 5.5.
	const float Sector = std::fmod(std::fmod(R, 360.0f) + 360.0f, 360.0f) / 60.0f;
	const auto Channel = [&](float Offset)
	{
		// For pure red, sector 0, the places are 5, 3 and 1; these clamp to 0, 1 and 1, so red
		// stays full and the others vanish.
		const float Place = std::fmod(Offset + Sector, 6.0f);
		return B - B * G * FMath::Clamp(FMath::Min(Place, 4.0f - Place), 0.0f, 1.0f);
	};
	return {Channel(5.0f), Channel(3.0f), Channel(1.0f), A};
}

FLinearColor FLinearColor::LerpUsingHSV(const FLinearColor& From, const FLinearColor& To, float Alpha)
{
	const FLinearColor Start = From.LinearRGBToHSV();
	FLinearColor End = To.LinearRGBToHSV();
	// Takes the short way round: from 350 to 10 the end becomes 370, and halfway is 360, which the
	// conversion back wraps to 0.
	End.R = Start.R + FMath::FindDeltaAngleDegrees(Start.R, End.R);
	return FMath::Lerp(Start, End, Alpha).HSVToLinearRGB();
}
