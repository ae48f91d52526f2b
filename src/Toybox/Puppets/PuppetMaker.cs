/*
 * Makes a fresh puppet from each look and keeps no state.
 */
namespace Knockabout.Toybox.Puppets;

sealed class PuppetMaker : IPuppetMaker
{
    public IPuppet Make(PuppetLook look) => new Puppet(look);
}
