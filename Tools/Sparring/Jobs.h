#pragma once

#include "Options.h"
#include "SparringMatch.h"

#include <cstdlib>
#include <sys/wait.h>
#include <type_traits>
#include <unistd.h>

/**
 * Gives the numbers below Count to several processes and hands over what each of them was answered with. A game can't
 * share its process with another one, and what went before leaves its traces: so each number gets a fresh copy of the
 * hall, and always the same answer.
 */
template <class Answer, class Ask, class Take>
void ShareWork(const FSparringOptions& Options, int32 Count, Ask&& AskHall, Take&& TakeAnswer)
{
	static_assert(std::is_trivially_copyable_v<Answer>);
	struct FMessage
	{
		int32 Number;
		Answer What;
	};
	int Questions[2], Answers[2];
	if (pipe(Questions) != 0 || pipe(Answers) != 0)
		std::abort();
	for (int32 Job = 0; Job < Options.Jobs; ++Job)
	{
		if (fork() != 0)
			continue;
		close(Questions[1]);
		FSparringHall Hall(Options);
		for (int32 Number; read(Questions[0], &Number, sizeof(Number)) == sizeof(Number); wait(nullptr))
		{
			if (fork() != 0)
				continue;
			const FMessage Message = {Number, AskHall(Hall, Number)};
			std::_Exit(write(Answers[1], &Message, sizeof(Message)) != sizeof(Message));
		}
		Hall.CleanUp();
		std::_Exit(0);
	}
	close(Questions[0]);
	close(Answers[1]);
	for (int32 Number = 0; Number < Count; ++Number)
	{
		if (write(Questions[1], &Number, sizeof(Number)) != sizeof(Number))
			break;
	}
	close(Questions[1]);
	for (FMessage Message; read(Answers[0], &Message, sizeof(Message)) == sizeof(Message);)
		TakeAnswer(Message.Number, Message.What);
	close(Answers[0]);
	while (wait(nullptr) > 0)
		;
}
