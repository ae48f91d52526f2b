// Writes StaticData/ActorStatus.json: which states of a puppet go together. A cell says what happens
// when the row's state begins while the column's holds: 1 ends the old one, 0 refuses the new one.

using System.Text;

string[] postures = Names("bsNormal bsWalk bsRun bsJump bsFall bsClimbing");
string[] actions = Names("bsDuck bsHandStand bsLiftSelf bsGrabJump bsTryGrab bsLifting bsHeadButting bsGrabbing bsPunching bsPrepareThrowProp bsThrowProp bsInstantProp bsSmallSkilling bsDancing");
string[] casts = Names("ssCastSkill1 ssCastSkill2 ssCastSkill3");
string[] poses = Names("nsCastSkillPhysicalDriven nsCastSkillAnimationDriven");
string[] held = Names("ssHoldHammer ssHoldGun ssHoldRocket");
string[] worn = Names("ssJetPack ssJetPackS ssAutoJumpUp");
string[] stiff = Names("ssFrozen ssSlowAction");
string[] down = Names("bsOffBalance nsGettingUp bsUnconcious");
string[] troubles = Names("ssFrozen ssConfuse ssCrazy ssFire ssCold ssSlowAction ssBlind ssBubble ssElectricShock ssPluged ssBalloon ssSkillDance ssStickyHat");
string[] boons = Names("ssPowerUp ssDamageReduction ssInvisible ssBallet ssChangeVelocity");

SortedDictionary<string, SortedDictionary<string, int>> table = new(StringComparer.Ordinal);

// One posture at a time, and none while something else has the body. Steered skills leave the legs to the player.
Ends(postures, postures);
Ends(["bsGrounded"], ["bsNotGrounded"]);
Ends(["bsNotGrounded"], ["bsGrounded"]);
Refused(postures, [.. down, .. stiff, "bsDead", "nsEnlarge", "nsCastSkillAnimationDriven"]);
Refused(Names("bsWalk bsRun bsJump bsClimbing"), Names("ssCastSkill1 ssCastSkill3"));
Refused(Names("bsNormal bsWalk bsJump bsFall bsClimbing"), ["nsCastSkillPhysicalDriven"]);
Ends([.. down, .. stiff, .. poses, "bsDead", "nsEnlarge"], postures);
Refused(["bsNormal"], ["bsDancing"]);
Ends(["bsDancing"], ["bsNormal", "bsRun"]);
Ends([.. Names("bsRun bsJump bsFall bsClimbing"), .. casts], ["bsDancing"]); // a dance has no end of its own

// Nobody acts lying down, frozen, floating or in the middle of a skill.
Refused(actions, [.. down, .. stiff, .. casts, .. poses, "bsDead", "nsEnlarge", "ssBubble", "ssSkillDance", "ssPluged"]);
Ends(Names("bsOffBalance nsGettingUp"), [.. actions.Except(["bsPrepareThrowProp"])]); // a lit bomb is not forgotten so easily
Ends([.. stiff, "bsUnconcious", "bsDead", "ssBubble"], actions);
Ends(actions, ["bsDancing"]);

// Hands hold one thing. For rivals and walls the controller asks the arms.
Refused(held, [.. held, "bsPrepareThrowProp"]);
Refused(Names("bsPrepareThrowProp bsInstantProp bsTryGrab bsLifting bsLiftSelf bsHandStand"), held);
Refused(["bsPrepareThrowProp"], Names("bsClimbing bsPrepareThrowProp"));
Refused(Names("bsTryGrab bsLifting"), ["bsPrepareThrowProp"]);
Refused(worn, worn);
Refused(Names("ssHoldGun ssHoldRocket"), ["ssJetPackS"]); // its mines have the main button
Refused(["ssJetPackS"], Names("ssHoldGun ssHoldRocket"));
Ends([.. stiff, "bsUnconcious", "bsDead", "ssBubble", "ssPluged"], [.. held, .. worn]);

// The ball has the main button only while nothing else needs it.
string[] mainButton = Names("bsPrepareThrowProp ssHoldHammer ssChangeKeyMapButtonMain");
Refused(["ssControlBall"], mainButton);
Ends(mainButton, ["ssControlBall"]);

// A skill needs a free body, and a good hit or a firm grip stops its wind-up.
Refused(casts, [.. down, .. stiff, "bsDead", "ssBubble", "ssPluged", "ssSkillDance", "bsBeenGrabbed"]);
Refused(["ssCastSkill1"], [.. casts, "bsSmallSkilling", "nsEnlarge"]); // once begun, it goes on while its caster grows
Ends([.. down, .. stiff, "bsDead", "ssBubble", "ssPluged"], [.. casts, .. poses]);
Ends(["ssSkillDance"], [.. casts, "nsCastSkillPhysicalDriven"]); // the animated pose is the dance itself, and comes first
Refused(["ssSkillDance"], [.. stiff, "bsUnconcious"]);
Refused(poses, [.. down, .. stiff, "bsDead"]);
Refused(["nsCastSkillAnimationDriven"], ["ssImmunity"]);
Ends(["nsCastSkillAnimationDriven"], ["bsDancing"]); // one dance at a time
Ends(["bsBeenGrabbed"], ["ssCastSkill1"]);

// One shot after the other, and none by a shaken hand.
Refused(["ssHoldGunSkill"], [.. down, .. stiff, "bsDead", "ssBubble", "ssPluged", "ssSkillDance", "ssHoldGunSkill", "ssHoldGunSkillMove"]);
Ends([.. down, .. stiff, "bsDead", "ssBubble", "ssPluged", "ssSkillDance"], ["ssHoldGunSkill"]);

// Fire and ice, water and wire.
Ends(["ssFire"], Names("ssFrozen ssCold"));
Ends(Names("ssFrozen ssCold ssBubble"), ["ssFire"]);
Ends([.. stiff, .. Names("bsOffBalance ssBubble ssPluged ssSkillDance")], Names("ssCrazy ssBallet ssDrinkSoda")); // off the bike, out of the pirouette, and the can falls
Refused(Names("ssElectricShock ssFire ssCrazy ssPluged ssBalloon"), ["ssBubble"]);

// A friend who pulls the leg brings the flier down.
Ends(["bsBeenGrabbed"], ["ssBalloon"]);

// Whoever has just come back can't be troubled; whoever goes down leaves all joys and sorrows behind.
Refused(troubles, Names("ssImmunity bsDead"));
Ends(["ssImmunity"], troubles);
Ends(["bsUnconcious"], Names("ssCrazy ssBalloon ssBallet ssDrinkSoda ssPowerUp ssInvisible ssSkillDance"));
Ends(["bsDead"], [.. troubles, .. boons, .. down, "ssEnlarge", "ssDrinkSoda"]);

// The deeper sleep wins.
Ends(["bsUnconcious"], Names("bsOffBalance nsGettingUp"));
Ends(["nsGettingUp"], ["bsOffBalance"]);
Ends(["bsOffBalance"], ["nsGettingUp"]);
Refused(["bsOffBalance"], [.. stiff, "bsUnconcious", "bsDead", "ssImmunity"]);
Refused([.. held, .. worn, .. boons, "bsUnconcious"], ["bsDead"]);

StringBuilder json = new("[\n");
foreach (var (state, cells) in table)
    json.Append(json.Length > 2 ? ",\n" : "").Append($"{{\"key\":\"{state}\"{string.Concat(cells.Select(cell => $",\"{cell.Key}\":\"{cell.Value}\""))}}}");
File.WriteAllText("StaticData/ActorStatus.json", json.Append("\n]\n").ToString());
Console.WriteLine($"{table.Count} states");

void Ends(string[] begins, string[] old) => Say(begins, old, 1);
void Refused(string[] begins, string[] old) => Say(begins, old, 0);

// What is said first holds.
void Say(string[] begins, string[] old, int outcome)
{
    foreach (string state in begins)
        foreach (string other in old)
            if (state != other || outcome == 0)
            {
                if (!table.TryGetValue(state, out var cells)) table[state] = cells = new(StringComparer.Ordinal);
                cells.TryAdd(other, outcome);
            }
}

static string[] Names(string names) => names.Split(' ');
