/*
 * Declares the signatures through which battle figures hand control back to the code that drives a
 * turn. Figures arrive as nodes that may be null, so a handler has to check them before use.
 */
namespace Client;

// How a battle figure reports that a move, an animation or a number has ended. Each is kept until it has been called once.
public delegate IEnumerator MoveBattleRoleCallBack(Node? attackGo, Node? defenseGo);
public delegate void AttackBattleRoleCallBack(Node? attackGo, List<Node> defenseGos, DamgeInfo? damgeInfo);
public delegate void HurtBackBattleRoleCallBack(Node? attackGo, Node? defenseGo, DamgeInfo? damgeInfo);
public delegate void MoveBackBattleRoleCallBack(Node? battleRoleGo, bool die);
public delegate void SelfEffectBattleRoleCallBack(Node? attackGo, Node? defenseGo);
public delegate void EscapeBattleRoleCallBack(Node? attackGo, bool result);
public delegate void SkillNameBattleRoleCallBack(Node? attackGo);
public delegate void SkillFailReasonCallBack(Node? battleRoleGo);
/// <summary>
/// The second parameter has this very type, so a handler can be given a further callback to pass
/// control on to; null means that there is none.
/// </summary>
public delegate void BuffDotHotCallBack(Node? battleRoleGo, BuffDotHotCallBack? cb);
public delegate void BattleEnterSceneCallback(long battlePos);
public delegate void BattleMonsterCallCallback();
public delegate void BattleDialogCallback();
public delegate void BattleCaptureOverCallback(Node? attackGo, Node? defenseGo);
public delegate void RoleCallPetBackCallback(Node? attackGo);
public delegate void RoleEquipCallback();
public delegate void NoNoCallback(Node? attackGo);
public delegate void NormalCallback(object? data);
public delegate void TripOverCallback();
public delegate void PlayBattleDamageHealCallback();
