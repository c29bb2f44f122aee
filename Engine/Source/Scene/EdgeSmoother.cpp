#include "Scene/EdgeSmoother.h"

#include "Core/Math.h"

void FEdgeSmoother::Reset(const FIntPoint& InSize)
{
	Size = InSize;
	Lights.Reserve(Size.X * Size.Y);
}

void FEdgeSmoother::MeasureRow(int32 Row, const uint32* Colors)
{
	// A copy, which no byte that is written can change: so the loop takes many pixels at once.
	const int32 Width = Size.X;
	uint8* Out = Lights.GetData() + Row * Width;
	for (int32 Column = 0; Column < Width; ++Column)
	{
		const uint32 Color = Colors[Column];
		Out[Column] = static_cast<uint8>(((Color >> 16 & 0xFF) + (Color >> 7 & 0x1FE) + (Color & 0xFF)) >> 2);
	}
}

static uint32 Blend(uint32 From, uint32 To, uint32 Share)
{
	const uint32 RedBlue = ((From & 0xFF00FF) * (256 - Share) + (To & 0xFF00FF) * Share) >> 8 & 0xFF00FF;
	const uint32 Green = ((From & 0x00FF00) * (256 - Share) + (To & 0x00FF00) * Share) >> 8 & 0x00FF00;
	return 0xFF000000 | RedBlue | Green;
}

void FEdgeSmoother::SmoothRow(int32 Row, int32 Start, int32 End, const uint32* Colors, int32 Stride, FColor* Out) const
{
	constexpr int32 FaintestEdge = 20;
	const uint32* In = Colors + Row * Stride;
	std::memcpy(Out + Start, In + Start, (End - Start) * sizeof(FColor));
	if (Row == 0 || Row + 1 == Size.Y)
		return;

	const uint8* Light = Lights.GetData() + Row * Size.X;
	const uint8 *Above = Light - Size.X, *Below = Light + Size.X;
	// Most of a picture is even, and whole blocks of it are found so at once.
	constexpr int32 BlockSize = 16;
	const int32 Last = FMath::Min(End, Size.X - 1);
	for (int32 First = FMath::Max(Start, 1); First < Last; First += BlockSize)
	{
		const int32 BlockEnd = FMath::Min(First + BlockSize, Last);
		uint8 Contrasts[BlockSize];
		uint8 Largest = 0;
		for (int32 Column = First; Column < BlockEnd; ++Column)
		{
			const uint8 High =
				std::max({Above[Column], Below[Column], Light[Column - 1], Light[Column + 1], Light[Column]});
			const uint8 Low =
				std::min({Above[Column], Below[Column], Light[Column - 1], Light[Column + 1], Light[Column]});
			Contrasts[Column - First] = High - Low;
			Largest = std::max<uint8>(Largest, High - Low);
		}
		for (int32 Column = First; Largest >= FaintestEdge && Column < BlockEnd; ++Column)
		{
			if (Contrasts[Column - First] < FaintestEdge)
				continue;
			FIntPoint Neighbour;
			const int32 Share = FindShare(Light + Column, Column, Row, Neighbour);
			if (Share > 0)
				reinterpret_cast<uint32*>(Out)[Column] =
					Blend(In[Column], In[Column + Neighbour.Y * Stride + Neighbour.X], Share);
		}
	}
}

int32 FEdgeSmoother::FindShare(const uint8* Light, int32 Column, int32 Row, FIntPoint& Neighbour) const
{
	const int32 Up = Light[-Size.X], Down = Light[Size.X], Left = Light[-1], Right = Light[1], Here = Light[0];
	const bool bLevel = FMath::Abs(Up + Down - 2 * Here) >= FMath::Abs(Left + Right - 2 * Here);
	const int32 Before = bLevel ? Up : Left, After = bLevel ? Down : Right;
	const int32 Side = FMath::Abs(Before - Here) >= FMath::Abs(After - Here) ? -1 : 1;
	const int32 There = Side < 0 ? Before : After;
	Neighbour = bLevel ? FIntPoint(0, Side) : FIntPoint(Side, 0);

	// The step ends where the mean of both sides changes. The nearer end decides.
	const int32 Across = bLevel ? Side * Size.X : Side, Along = bLevel ? 1 : Size.X;
	const int32 Place = bLevel ? Column : Row, Last = (bLevel ? Size.X : Size.Y) - 1;
	const int32 Mean = Here + There, Enough = FMath::Abs(Here - There) / 2;
	int32 Ways[2], Changes[2];
	for (const int32 End : {0, 1})
	{
		const int32 Direction = End == 0 ? -1 : 1;
		const int32 Room = FMath::Min(End == 0 ? Place : Last - Place, Reach);
		int32 Way = 0, Change = 0;
		while (Way < Room && FMath::Abs(Change) < Enough)
		{
			++Way;
			const uint8* Next = Light + Direction * Way * Along;
			Change = Next[0] + Next[Across] - Mean;
		}
		Ways[End] = Way;
		Changes[End] = Change;
	}
	const int32 Nearer = Ways[0] <= Ways[1] ? 0 : 1;
	const bool bTowardsNeighbour = (Changes[Nearer] > 0) == (There > Here);
	if (FMath::Abs(Changes[Nearer]) < Enough || !bTowardsNeighbour)
		return 0;
	return 128 - 128 * (2 * Ways[Nearer] - 1) / (Ways[0] + Ways[1] - 1);
}
