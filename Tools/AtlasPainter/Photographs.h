#pragma once

#include "Canvas.h"

#include <memory>

/// A picture of a boxer as he stands in the ring, from his head to his thighs.
class FPhotograph
{
public:
	/// Width by height.
	static constexpr FVec Half{0.92f, 1.28f};

	/// Reads them once, with the table that says whom a name means.
	static void Load(const std::string& Table, const std::string& Folder);
	/// The one that the name of a picture asks for; somebody, always the same, when it means nobody in particular.
	static const FPhotograph& Of(const std::string& Name);

	/// The colour at a place, where a pixel of the drawing is that large.
	FColour At(FVec Place, float PixelSize) const;

private:
	/// Colours are multiplied by their opacity, so that edges stay clean.
	struct FLevel
	{
		int Width = 0, Height = 0;
		std::vector<FColour> Pixels;

		FLevel Halved() const;
		FColour Sample(float U, float V) const;
	};

	std::string Words;
	/// Each half as large as the one before.
	std::vector<FLevel> Levels;

	explicit FPhotograph(const std::string& File);
	static std::vector<FPhotograph>& All();
};
