#pragma once

class Object;

/// The gallery's pages for things that many pages of the game share.
namespace GalleryRewards {

/// Every type of reward on a panel; a tap shows its tooltip.
void ShowPanel(Object& room);
/// The reward cell in every state of being claimed.
void ShowStates(Object& room);
/// The trap card in every layout.
void ShowCards(Object& room);
/// Every trap at work, and one skill.
void ShowPreviews(Object& room);

}  // namespace GalleryRewards
