<?xml version="1.0" encoding="UTF-8"?>
<tileset name="canyon_props" tilewidth="160" tileheight="160" tilecount="14" columns="0">
 <tileoffset x="-20" y="30"/>
 <tile id="0"><image source="town/firs.png"/></tile>
 <tile id="1"><image source="town/rocks.png"/></tile>
 <tile id="2"><image source="town/firs.png"/></tile>
 <tile id="3"><image source="town/rocks.png"/></tile>
 <tile id="4"><image source="props/cabin.png"/></tile>
 <tile id="5"><image source="town/rocks.png"/></tile>
 <tile id="6"><image source="town/ruin.png"/></tile>
 <tile id="7"><image source="town/wall.png"/></tile>
 <tile id="8"><image source="props/pole.png"/></tile>
 <tile id="9"><image source="props/ripple.png"/></tile>
 <tile id="10"><image source="town/floes.png"/></tile>
 <tile id="11"><image source="town/flowers.png"/></tile>
 <tile id="12"><image source="town/pebbles.png"/></tile>
 <tile id="13"><image source="town/border.png"/></tile>
</tileset>
