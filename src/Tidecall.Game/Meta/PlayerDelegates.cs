/*
 * Declares callbacks that take a player's or a character's state.
 */
namespace Tidecall.Game.Meta;

public delegate void InitializePlayerState(PlayerState playerState);

public delegate void InitializePlayerStateWithCharacter(CharacterState characterState);
