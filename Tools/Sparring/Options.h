#pragma once

#include "CoreMinimal.h"

#include <string>

/** What stands on the command line. */
struct FSparringOptions
{
	int32 Seeds = 20;
	/** Of the seeds: other fights than those by which the tables were chosen. */
	int32 First = 1;
	/** The first and the last stage of each chapter. */
	int32 From = 1;
	int32 Stages = 7;
	/** So many opponents of each tier. */
	int32 Opponents = 1;
	/** 1 to 5 by day, 6 to 9 and 0 by night. */
	std::string Chapters = "123";
	/** 0 to 2: the fights before the main one, the main one, and those after it. */
	std::string Tiers = "01";
	/** Their names with commas between them; without any, those that the table usually has. */
	std::string Ways;
	/** Empty: everybody has his own. */
	std::string Style;
	/** A folder like Content/Defaults with tables to try; those that it lacks stay as they are. */
	std::string Tables;
	/** Of the player's boxer; 0 is what the career usually gives. */
	int32 Stats = 0;
	int32 Trained = 100;
	/** Of his special move; 0 is what the career usually gives. */
	int32 MoveLevel = 0;
	/** What the game thinks of the player, 0 to 1000: 600 of somebody who wins more main fights than he loses. */
	int32 Score = 600;
	int32 Jobs = 3;
	/** That somebody with a career has for it each day. */
	int32 Minutes = 20;
	bool bDetails = false;
	bool bStyles = false;
	bool bAims = false;
	bool bCareer = false;

	bool Read(int Count, char** Arguments);
	static int32 GetChapter(char Digit) { return (Digit - '1' + 10) % 5; }
	static bool IsNight(char Digit) { return Digit == '0' || Digit > '5'; }
};
