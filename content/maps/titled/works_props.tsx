<?xml version="1.0" encoding="UTF-8"?>
<tileset name="works_props" tilewidth="160" tileheight="160" tilecount="14" columns="0">
 <tileoffset x="-20" y="30"/>
 <tile id="0"><image source="props/chimney.png"/></tile>
 <tile id="1"><image source="props/crates.png"/></tile>
 <tile id="2"><image source="props/tank.png"/></tile>
 <tile id="3"><image source="props/drums.png"/></tile>
 <tile id="4"><image source="props/hall.png"/></tile>
 <tile id="5"><image source="props/chimney.png"/></tile>
 <tile id="6"><image source="props/hall.png"/></tile>
 <tile id="7"><image source="town/wall.png"/></tile>
 <tile id="8"><image source="props/pole.png"/></tile>
 <tile id="9"><image source="props/ripple.png"/></tile>
 <tile id="10"><image source="town/floes.png"/></tile>
 <tile id="11"><image source="town/flowers.png"/></tile>
 <tile id="12"><image source="town/pebbles.png"/></tile>
 <tile id="13"><image source="props/border_dust.png"/></tile>
</tileset>
