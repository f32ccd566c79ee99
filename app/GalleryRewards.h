#pragma once

class Object;

/// The gallery's pages of what all pages share.
namespace GalleryRewards {

/// Every type of reward on a panel; a tap shows its tooltip.
void ShowPanel(Object& room);
/// The cell in every state of a claim.
void ShowStates(Object& room);
/// The trap card in every layout.
void ShowCards(Object& room);
/// Every trap at work, and a skill.
void ShowPreviews(Object& room);

}  // namespace GalleryRewards
