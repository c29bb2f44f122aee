#pragma once

#include "Object/ObjectMacros.h"
#include "WidgetEnums.generated.h"

UENUM()
enum class ESlateVisibility : uint8
{
	Visible,
	/** Not there, and takes no room. */
	Collapsed,
	/** Not there, but keeps its room. */
	Hidden,
	/** Seen; touches go through it and everything in it. */
	HitTestInvisible,
	/** Seen; touches go through it, but what is in it takes them. */
	SelfHitTestInvisible
};

UENUM()
enum EHorizontalAlignment : uint8
{
	HAlign_Fill,
	HAlign_Left,
	HAlign_Center,
	HAlign_Right
};

UENUM()
enum EVerticalAlignment : uint8
{
	VAlign_Fill,
	VAlign_Top,
	VAlign_Center,
	VAlign_Bottom
};

UENUM()
enum EOrientation : uint8
{
	Orient_Horizontal,
	Orient_Vertical
};

UENUM()
namespace ETextJustify
{
enum Type : uint8
{
	Left,
	Center,
	Right
};
}

/** How a scale box makes its content fit. */
UENUM()
namespace EStretch
{
enum Type : uint8
{
	None,
	/** Both directions for themselves; the shape changes. */
	Fill,
	ScaleToFit,
	ScaleToFitX,
	ScaleToFitY,
	/** Covers the whole box; what is too much hangs over. */
	ScaleToFill
};
}

UENUM()
namespace EStretchDirection
{
enum Type : uint8
{
	Both,
	DownOnly,
	UpOnly
};
}

UENUM()
namespace EUMGSequencePlayMode
{
enum Type : uint8
{
	Forward,
	Reverse,
	/** There and back: each way counts as one loop. */
	PingPong
};
}

/** Where a widget that is scrolled to shall stand. */
UENUM()
enum class EDescendantScrollDestination : uint8
{
	/** Scrolls no further than it must. */
	IntoView,
	TopOrLeft,
	Center,
	BottomOrRight
};
